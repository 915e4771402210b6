"""Soft synthesised instruments. Each note is a sum of partials with their own decay."""
import functools
from dataclasses import dataclass

import numpy

RATE = 44100


@dataclass(frozen=True)
class Instrument:
    partials: tuple  # (multiple of the pitch, loudness, seconds in which it fades to a third)
    attack: float = 0.004
    release: float = 0.12
    held: bool = False  # sounds until the note ends; others ring out by themselves
    vibrato: float = 0  # share of the pitch
    voices: tuple = (1.0,)  # pitches of several players
    breath: float = 0
    lowest: int = 48  # root of chord figures, as a MIDI number or up to eleven above
    room: float = 0.3  # share that goes into the hall
    level: float = 1  # evens the instruments out


def _harmonics(count, slope, fade=1.0, odd=1.0):
    return tuple((n, (1 if n % 2 else odd) / n ** slope, fade / n ** 0.5) for n in range(1, count + 1))


INSTRUMENTS = {
    "celesta": Instrument(((1, 1, 1.1), (2, 0.16, 0.7), (4, 0.24, 0.35), (6.1, 0.1, 0.15), (10.2, 0.06, 0.06)),
                          lowest=60, room=0.45),
    "bell": Instrument(((0.5, 0.25, 2.2), (1, 1, 2.0), (2, 0.45, 1.3), (2.76, 0.18, 0.9), (5.4, 0.1, 0.3)), room=0.6),
    "harp": Instrument(_harmonics(14, 1.2, 0.9), attack=0.003, lowest=48, room=0.4, level=0.8),
    "kalimba": Instrument(((1, 1, 0.7), (2, 0.1, 0.4), (3, 0.05, 0.3), (5.9, 0.16, 0.05)), lowest=53, room=0.35),
    "marimba": Instrument(((1, 1, 0.32), (3.93, 0.22, 0.09), (9.2, 0.06, 0.03)), lowest=55, room=0.3),
    "cembalo": Instrument(_harmonics(10, 1.25, 0.7), attack=0.002, lowest=53, room=0.3, level=1.9),
    "bass": Instrument(((1, 1, 0.55), (2, 0.55, 0.35), (3, 0.22, 0.2), (4, 0.08, 0.1)), attack=0.008, lowest=38,
                       room=0.08),
    "flute": Instrument(((1, 1, 9), (2, 0.28, 9), (3, 0.14, 9), (4, 0.07, 9), (5, 0.04, 9)), 0.05, 0.12, True, 0.004,
                        breath=0.05, room=0.4),
    "clarinet": Instrument(_harmonics(9, 1.25, 9, 0.12), 0.035, 0.09, True, 0.0015, room=0.3),
    "brass": Instrument(_harmonics(10, 1.15, 9), 0.045, 0.12, True, 0.002, (0.9985, 1.0015), room=0.35, level=1.6),
    "violin": Instrument(_harmonics(12, 1.2, 9), 0.06, 0.14, True, 0.005, (0.998, 1.0, 1.002), room=0.45, level=1.7),
    "cello": Instrument(_harmonics(9, 1.2, 0.6), 0.012, 0.08, voices=(0.999, 1.001), lowest=43, room=0.25, level=0.8),
    "strings": Instrument(_harmonics(14, 1.3, 9), 0.3, 0.5, True, 0.002, (0.997, 1.0, 1.003), room=0.5, level=0.5),
    "choir": Instrument(((1, 1, 9), (2, 0.5, 9), (3, 0.32, 9), (4, 0.1, 9), (5, 0.04, 9)), 0.35, 0.6, True, 0.004,
                        (0.996, 1.0, 1.004), room=0.6, level=0.45),
}


@functools.lru_cache(4096)
def note(name, pitch, seconds):
    """One note as samples, about 1 at its loudest. `pitch` is a MIDI number."""
    instrument = INSTRUMENTS[name]
    length = seconds + instrument.release if instrument.held else min(
        5, 5 * max(fade for _, _, fade in instrument.partials))
    time = numpy.arange(int(length * RATE)) / RATE
    frequency = 440 * 2 ** ((pitch - 69) / 12)
    random = numpy.random.default_rng(round(pitch * 100))
    sound = numpy.zeros(len(time))
    for voice in instrument.voices:
        phase = 2 * numpy.pi * frequency * voice * time
        if instrument.vibrato:
            # It sets in after the note has begun.
            depth = instrument.vibrato * frequency / 5.2 * numpy.clip(time / 0.5 - 0.3, 0, 1)
            phase = phase + depth * numpy.sin(2 * numpy.pi * 5.2 * time + random.uniform(0, 6))
        for ratio, level, fade in instrument.partials:
            if frequency * ratio > 14000:
                continue
            # High strings and bars ring shorter.
            envelope = numpy.exp(-time / fade * (frequency / 440) ** 0.3) if fade < 9 else 1
            if name == "brass":
                envelope = 1 - numpy.exp(-time / (0.012 * ratio))  # brightness follows the breath
            sound += level * envelope * numpy.sin(ratio * phase + (random.uniform(0, 6) if len(instrument.voices) > 1
                                                                   else 0))
    if instrument.breath:
        sound += instrument.breath * noise(len(time), frequency * 2, frequency, random)
    if not instrument.held:  # the knock of a mallet or a finger
        knock = time[:RATE // 20]
        sound[:len(knock)] += 0.12 * noise(len(knock), 5000, 6000, random) * numpy.exp(-knock / 0.007)
    sound *= numpy.clip(time / instrument.attack, 0, 1)
    if instrument.held:
        sound *= numpy.clip((length - time) / instrument.release, 0, 1) ** 1.5
    else:
        sound *= numpy.clip((length - time) / 0.05, 0, 1)
    loudest = sum(level for _, level, _ in instrument.partials) * len(instrument.voices) ** 0.5
    return sound * (1.6 * instrument.level / loudest)


def noise(samples, centre, width, random):
    """Noise around a frequency. `centre` may be an array that tells how it glides."""
    spectrum = numpy.zeros(samples, complex)
    band = max(1, int(width / 2 * samples / RATE))
    spectrum[:band] = random.normal(size=band) + 1j * random.normal(size=band)
    spectrum[-band:] += random.normal(size=band) + 1j * random.normal(size=band)
    slow = numpy.fft.ifft(spectrum) * samples / (2 * band) ** 0.5 / 2
    phase = 2 * numpy.pi * numpy.cumsum(numpy.broadcast_to(centre, samples)) / RATE
    return (slow * numpy.exp(1j * phase)).real


@functools.lru_cache(64)
def drum(kind):
    """k kick, s snare, h shaker, t tap, w wood, o tom."""
    random = numpy.random.default_rng(ord(kind))
    time = numpy.arange(int(0.5 * RATE)) / RATE

    def fall(start, end, speed, fade):
        return numpy.sin(2 * numpy.pi * (end * time + (start - end) * speed * (1 - numpy.exp(-time / speed)))
                         ) * numpy.exp(-time / fade)

    if kind == "k":
        return 1.3 * fall(160, 48, 0.03, 0.13)
    if kind == "o":
        return 1.0 * fall(190, 95, 0.05, 0.16)
    if kind == "s":
        return 0.5 * fall(240, 180, 0.02, 0.06) + 0.35 * noise(len(time), 3500, 5000, random) * numpy.exp(-time / 0.07)
    if kind == "h":
        return 0.2 * noise(len(time), 8500, 5000, random) * numpy.exp(-time / 0.025) * numpy.clip(time / 0.006, 0, 1)
    if kind == "t":
        return 0.7 * fall(210, 150, 0.01, 0.05)
    return 0.5 * fall(820, 780, 0.01, 0.025) + 0.25 * fall(1320, 1300, 0.01, 0.015)


DRUMS = "kshtwo"
