"""The game's English texts by their keys. What a thing is called decides what it looks like."""
import json
import pathlib

TEXTS = pathlib.Path(__file__).resolve().parents[3] / "res" / "texts" / "en"


def english():
    return {key: text for file in sorted(TEXTS.glob("*.json")) for key, text in json.loads(file.read_text()).items()}
