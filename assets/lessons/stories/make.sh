#!/bin/sh
# Reads the stories aloud with a synthetic voice, until somebody records them. Needs flite and ffmpeg.
cd "$(dirname "$0")" || exit 1
for text in *.txt; do
  flite -voice slt --setf duration_stretch=1.12 -f "$text" -o /tmp/story.wav
  ffmpeg -v error -y -i /tmp/story.wav -af 'highpass=f=90,treble=g=2,loudnorm=I=-17,adelay=300,apad=pad_dur=0.7' -ac 1 -ar 22050 \
    -b:a 32k -map_metadata -1 -id3v2_version 0 "${text%.txt}.mp3"
done
rm -f /tmp/story.wav
