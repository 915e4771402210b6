"""Fonts come from the system's packages and travel with the content."""
import os
import shutil


def copy(folder, path, faces):
    """`faces`: address → number of the face in the file."""
    name = "fonts/" + os.path.basename(path)
    shutil.copyfile(path, folder.file(name))
    for address, face in faces.items():
        folder.asset(address, "font", "", [name], face=face)
