"""Plays the scores and recipes of content/sound into OGG files."""
import os
import re
import subprocess

import numpy

import instruments
from instruments import INSTRUMENTS, RATE
from products import ContentError

EFFECTS = "content/sound/effects.txt"
LOUDER = (1, 1.25, 0.8, 0.9)  # each take of an effect
LENGTHS = {"w": 4, "h": 2, "q": 1, "e": 0.5, "s": 0.25}
STEPS = {"c": 0, "d": 2, "e": 4, "f": 5, "g": 7, "a": 9, "b": 11}
CHORDS = {"": (0, 4, 7), "m": (0, 3, 7), "7": (0, 4, 7, 10), "m7": (0, 3, 7, 10), "maj7": (0, 4, 7, 11),
          "dim": (0, 3, 6), "sus4": (0, 5, 7)}


def pitch(text):
    """MIDI number of "f#5"; nothing when it is none."""
    match = re.fullmatch(r"([a-g])([#b]?)(\d)", text)
    return match and STEPS[match[1]] + {"#": 1, "b": -1, "": 0}[match[2]] + 12 * int(match[3]) + 12


# --- scores

class Score:
    """A score is a text file: a head with tempo, beats a bar and form, then sections. A piece whose head "resumes" goes
    on where it was left. A section's lines are its chords and its instruments with volume and place (-1 left to 1
    right). What they play is
      notes    a5q. g5e rh | …   bar by bar: pitch and length (w h q e s, with a dot half as long again), r rests
      arp      1 5 8 -           steps of each bar's chord, evenly over the bar
      pad                        the chords, held
      k.h.s.h. | k.h.s.ss        drums: kick, snare, shaker, tap, wood, tom (o), evenly over the bar, bars in turn
    In the form, A/2 is section A with its first two instruments alone."""

    def __init__(self, path):
        self.path = path
        self.head = {"swing": "0.5"}
        self.sections = {}
        section = None
        with open(path, encoding="utf-8") as file:
            for self.line, text in enumerate(file, 1):
                words = text.split()
                if not words or words[0].startswith("#"):
                    continue
                if words[0] == "section":
                    section = self.sections[words[1]] = {"chords": [], "parts": []}
                elif section is None:
                    self.head[words[0]] = " ".join(words[1:])
                elif words[0] == "chords":
                    section["chords"] = [[self._chord(name) for name in bar.strip().split(",")]
                                         for bar in text.split(None, 1)[1].split("|")]
                else:
                    section["parts"].append(self._part(text, section["chords"]))
        self.beats = int(self.head["beats"])

    def fault(self, text):
        return ContentError(f"{self.path}:{self.line}: {text}")

    def _chord(self, name):
        match = re.fullmatch(r"([A-G])([#b]?)(m7|maj7|m|7|dim|sus4|)(?:/([A-G][#b]?))?", name)
        if not match:
            raise self.fault(f"'{name}' is not a chord")
        root = pitch(match[1].lower() + match[2] + "0") % 12
        return {"root": root, "steps": CHORDS[match[3]],
                "bass": pitch(match[4].lower() + "0") % 12 if match[4] else root}

    def _part(self, text, chords):
        """(instrument, volume, place, notes); a note is (beat, pitch or drum, beats, weight)."""
        beats = int(self.head["beats"])
        try:
            name, volume, place, content = text.split(None, 3)
            volume, place = float(volume), float(place)
        except ValueError:
            raise self.fault("a part is: instrument volume place notes") from None
        if name != "drums" and name not in INSTRUMENTS:
            raise self.fault(f"there is no instrument '{name}'")
        content = content.strip()
        if name == "drums":
            bars = [bar.strip() for bar in content.split("|")]
            notes = [(bar * beats + at * beats / len(bars[bar % len(bars)]), kind, 0, 1)
                     for bar in range(len(chords)) for at, kind in enumerate(bars[bar % len(bars)])
                     if kind in instruments.DRUMS]
        elif content == "pad":
            notes = [(bar * beats + part * beats / len(names), 55 + (chord["root"] + step - 55) % 12,
                      beats / len(names), 1)
                     for bar, names in enumerate(chords) for part, chord in enumerate(names) for step in chord["steps"]]
        elif content.startswith("arp "):
            notes = list(self._figure(content.split()[1:], chords, beats, name))
        else:
            notes = list(self._melody(content, len(chords), beats))
        return name, volume, place, notes

    def _figure(self, steps, chords, beats, name):
        lowest = INSTRUMENTS[name].lowest
        for bar, names in enumerate(chords):
            for at, step in enumerate(steps):
                if step == "-":
                    continue
                chord = names[at * len(names) // len(steps)]
                root = chord["bass"] if name in ("bass", "cello") else chord["root"]
                octave, degree = divmod(int(step) - 1, 7)
                tone = {0: 0, 2: chord["steps"][1], 4: chord["steps"][2], 6: chord["steps"][-1]}.get(degree)
                if tone is None:
                    raise self.fault(f"step {step} is not in a chord")
                if root != chord["root"]:
                    tone = 0 if degree == 0 else (chord["root"] + 7 - root) % 12
                yield (bar * beats + at * beats / len(steps), lowest + (root - lowest) % 12 + tone + 12 * octave,
                       beats / len(steps), 1 if at == 0 else 0.8)

    def _melody(self, content, bars, beats):
        written = content.split("|")
        if len(written) != bars:
            raise self.fault(f"{len(written)} bars over {bars} of chords")
        for bar, text in enumerate(written):
            beat = 0
            for word in text.split():
                match = re.fullmatch(r"(r|[a-g][#b]?\d)([whqes])(\.?)", word)
                if not match:
                    raise self.fault(f"'{word}' is not a note")
                length = LENGTHS[match[2]] * (1.5 if match[3] else 1)
                if match[1] != "r":
                    yield bar * beats + beat, pitch(match[1]), length, 1 if beat == 0 else 0.88
                beat += length
            if beat != beats:
                raise self.fault(f"bar {bar + 1} has {beat:g} beats instead of {beats}")


def make_music(folder, path, address):
    score = Score(path)
    form = []
    for word in score.head["form"].split():
        name, _, players = word.partition("/")
        section = score.sections[name]
        form.append((section["chords"], section["parts"][:int(players) if players else None]))
    beats = sum(len(chords) for chords, _ in form) * score.beats
    # A whole number of blocks keeps the sums over the loop fast; the tempo gives way by a hair.
    samples = round(beats * 60 / float(score.head["tempo"]) * RATE / 4096) * 4096
    per_beat = samples / beats
    swing = float(score.head["swing"])
    dry, hall = numpy.zeros((2, samples)), numpy.zeros((2, samples))
    random = numpy.random.default_rng(1)
    start = 0
    for chords, parts in form:
        for name, volume, place, notes in parts:
            sides = numpy.array([[numpy.cos((place + 1) * numpy.pi / 4)], [numpy.sin((place + 1) * numpy.pi / 4)]])
            for beat, what, length, weight in notes:
                whole, part = divmod(beat, 1)
                part = part * swing * 2 if part < 0.5 else swing + (part - 0.5) * (1 - swing) * 2
                at = int((start + whole + part) * per_beat) + int(random.integers(0, 200))
                wave = (instruments.drum(what) if name == "drums" else
                        instruments.note(name, what, round(length * per_beat / RATE * 0.97, 3)))
                sound = sides * wave * (volume * weight * random.uniform(0.92, 1))
                _add_round(dry, sound, at)
                _add_round(hall, sound * (0.12 if name == "drums" else INSTRUMENTS[name].room), at)
        start += len(chords) * score.beats
    track, name = dry + _in_hall(hall), address.lower() + ".ogg"
    # What rings from the end would begin with a click: the first beat follows the quietest moment before it.
    track = numpy.roll(track, 2000 - numpy.abs(track[:, -2000:]).max(0).argmin(), 1)
    _write(folder, name, track * (0.18 / _loudness(track, samples / RATE)))
    folder.asset(address, "music", "", [name], seconds=round(samples / RATE, 3), resumes="resumes" in score.head)


def _add_round(track, sound, at):
    """Adds a sound; what rings past the end sounds at the beginning, so that the piece loops without a seam."""
    size = track.shape[1]
    at %= size
    while sound.shape[1]:
        part = min(size - at, sound.shape[1])
        track[:, at:at + part] += sound[:, :part]
        sound, at = sound[:, part:], 0


def _in_hall(track, seconds=2.2):
    """The echo of a small hall, going round the end as well."""
    random = numpy.random.default_rng(7)
    time = numpy.arange(int(seconds * RATE)) / RATE
    echo = random.normal(size=(2, len(time))) * numpy.exp(-time / seconds * 5) * numpy.clip(time / 0.02, 0, 1)
    # High tones die first.
    spectrum = numpy.fft.rfft(echo, track.shape[1])
    frequency = numpy.fft.rfftfreq(track.shape[1], 1 / RATE)
    spectrum *= frequency / (frequency + 180) / (1 + (frequency / 6500) ** 2)
    spectrum /= numpy.sqrt((numpy.abs(spectrum) ** 2).mean(1, keepdims=True))  # as loud as what goes in
    return numpy.fft.irfft(numpy.fft.rfft(track) * spectrum, track.shape[1])


# --- effects

def make_effect(folder, name, address):
    """A head names an effect and tells how loud it is (1: as loud as the loudest). What sounds many times a minute has
    several takes: the semitones by which each is higher. Then come the layers, one a line: what, start in seconds,
    pitch, seconds, volume. `what` is an instrument, or "tone" or "noise", whose pitch is a frequency that may glide:
    300>900."""
    layers, current, level, takes = [], None, 1, [0]
    with open(EFFECTS, encoding="utf-8") as file:
        for line, text in enumerate(file, 1):
            if text.startswith("["):
                head = re.fullmatch(r"\[(\w+)\](?: ([\d.]+)((?: -?[\d.]+){0,4}))?\n", text)
                if not head:
                    raise ContentError(f"{EFFECTS}:{line}: a head is: [name] loudness takes")
                current = head[1]
                if current == name:
                    level, takes = float(head[2] or 1), [float(step) for step in (head[3] or "0").split()]
            elif current == name and text.strip() and not text.startswith("#"):
                layers.append((line, text.split()))
    names, seconds = [], 0
    for take, steps in enumerate(takes):
        track = _effect(layers, 2 ** (steps / 12), take)
        names.append(address.lower() + (f"-{take + 1}" if take else "") + ".ogg")
        _write(folder, names[-1], track * (0.22 * level * LOUDER[take] / _loudness(track, 0.2)))
        seconds = max(seconds, track.shape[1] / RATE)
    more = {"takes": [os.path.basename(path) for path in names]} if len(takes) > 1 else {}
    folder.asset(address, "sound", "", names, seconds=round(seconds, 3), **more)


def _effect(layers, tune, take):
    track = numpy.zeros((2, int(4 * RATE)))
    for line, words in layers:
        try:
            what, at, height, seconds, volume = words
            sound = _layer(what, height, float(seconds), tune, (line, take)) * float(volume)
            begin = int(float(at) * RATE)
        except (ValueError, KeyError, TypeError):
            raise ContentError(f"{EFFECTS}:{line}: a layer is: what start pitch seconds volume") from None
        sound = sound[:track.shape[1] - begin]
        track[:, begin:begin + len(sound)] += sound
    track += _in_hall(track * 0.12, 0.9)
    loud = numpy.nonzero(numpy.abs(track).max(0) > numpy.abs(track).max() * 0.01)[0]
    track = track[:, :loud[-1] + 1]
    track[:, -800:] *= numpy.linspace(1, 0, 800)
    return track


def _layer(what, height, seconds, tune, seed):
    if what in INSTRUMENTS:
        sound = instruments.note(what, pitch(height) + 12 * numpy.log2(tune), seconds)
        time = numpy.arange(len(sound)) / RATE
        return sound * numpy.clip((seconds + 0.15 - time) / 0.15, 0, 1)
    samples = int(seconds * RATE)
    time = numpy.arange(samples) / RATE
    first, _, last = height.partition(">")
    glide = tune * float(first) * (float(last or first) / float(first)) ** (time / seconds)
    envelope = numpy.clip(time / 0.008, 0, 1) * (1 - time / seconds) ** 1.6
    if what == "tone":
        phase = 2 * numpy.pi * numpy.cumsum(glide) / RATE
        return (numpy.sin(phase) + 0.2 * numpy.sin(2 * phase)) * envelope
    if what == "noise":
        swell = numpy.sin(numpy.pi * (time / seconds) ** 0.6) ** 1.5
        return instruments.noise(samples, glide, float(first) * 0.8, numpy.random.default_rng(seed)) * swell
    raise KeyError(what)


def _loudness(track, seconds):
    """How strong the loudest stretch of that length sounds: ears hear high tones better than low ones."""
    spectrum = numpy.fft.rfft(track, track.shape[1] + RATE)
    square = numpy.fft.rfftfreq(track.shape[1] + RATE, 1 / RATE) ** 2
    spectrum *= square / (square + 38 ** 2) * (1 + 0.585 * square / (square + 1500 ** 2))
    power = numpy.concatenate([[0], (numpy.fft.irfft(spectrum) ** 2).sum(0).cumsum()])
    length = round(seconds * RATE)
    return numpy.sqrt((power[length:] - power[:-length]).max() / length)


def _write(folder, name, track):
    """Gently rounded peaks, then OGG."""
    track = track - track.mean(1, keepdims=True)
    size = numpy.abs(track)
    track = numpy.where(size < 0.7, track, numpy.sign(track) * (0.7 + 0.28 * numpy.tanh((size - 0.7) / 0.28)))
    pcm = (track.T * 32000).astype("<i2").tobytes()
    done = subprocess.run(["oggenc", "--quiet", "--raw", "--raw-rate", str(RATE), "--quality", "3", "--serial", "1",
                           "--output", folder.file(name), "-"], input=pcm, capture_output=True, check=False)
    if done.returncode:
        raise ContentError(f"{name}: {done.stderr.decode().strip()}")
