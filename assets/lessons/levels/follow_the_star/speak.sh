#!/bin/sh
# Records what the friends say into sounds/say_*.ogg, as loud as all voices. Needs what speak.py needs.
set -e
cd "$(dirname "$0")/sounds"
trap 'rm -f said.wav voice.wav mixed.wav' EXIT
while read -r name pitch words; do
  ../../../speak.py --wave said.wav "$words"
  ../../../speak.py --level said.wav voice.wav
  # The chime comes first, then the voice, as high as its speaker.
  ffmpeg -nostdin -v error -y -i voice.wav -i select.ogg -filter_complex \
    "[0]asetrate=32000*$pitch,aresample=32000,atempo=0.95/$pitch,adelay=150[voice];[1]volume=0.5[chime];[voice][chime]amix=normalize=0" \
    -ac 1 -ar 32000 mixed.wav
  ../../../speak.py --level mixed.wav "say_$name.ogg"
done <<LINES
angel6 1.08 Follow the star! Help everyone you meet.
angel0 1.08 Fear not! Jump down.
angel1 1.08 Find the hay in the cave!
angel2 1.08 The ox is hungry. Bring him the hay.
angel3 1.08 Jump on a camel, and ride!
angel4 1.08 Here is Bethlehem!
angel5 1.08 Jesus is born! Go to the manger, and then tap the green tick.
found 1.08 You found him!
sheep 1.15 Where is my lamb?
rabbit 1.35 A carrot, please!
ox 0.72 Some hay, please! It is in the cave.
wise_man 0.78 I lost my gift!
donkey 0.9 I am thirsty!
shepherd 0.75 I am so cold!
item 1.2 Let the hand carry me to a friend!
thank_you 1.05 Thank you!
question 1 Back to the lesson?
LINES
