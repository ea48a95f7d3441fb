#!/bin/sh
# Records what the friends say into sounds/say_*.ogg. Needs ffmpeg, and what speak.py needs.
cd "$(dirname "$0")/sounds" || exit 1
while read -r name pitch words; do
  ../../../speak.py --wave said.wav "$words"
  # The chime comes first, then the voice, as high as its speaker.
  ffmpeg -nostdin -v error -y -i said.wav -i select.ogg -filter_complex \
    "[0]asetrate=32000*$pitch,aresample=32000,atempo=0.95/$pitch,loudnorm=I=-17,aresample=32000,adelay=150[voice];[1]volume=0.5[chime];[voice][chime]amix=normalize=0" \
    -ac 1 -c:a libvorbis -q:a 2 -bitexact "say_$name.ogg"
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
LINES
rm said.wav
