#!/usr/bin/python3
"""Makes all sounds of the game anew: tools/sounds/make.py [NAME...]. The build does not need it.

It wants the packages python3-numpy and vorbis-tools."""
import inspect
import pathlib
import sys

import effects
import music
import synth

folder = pathlib.Path(__file__).resolve().parents[2] / "content" / "Sound"
folder.mkdir(parents=True, exist_ok=True)
for module, prefix in ((effects, ""), (music, "BGM_")):
    for name, make in inspect.getmembers(module, inspect.isfunction):
        if name[0].isupper() and make.__module__ == module.__name__ and (len(sys.argv) == 1 or name in sys.argv):
            synth.write(folder, prefix + name, make())
