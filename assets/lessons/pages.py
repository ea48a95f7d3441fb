#!/usr/bin/env python3
"""Draws the pages to colour: figures from assets/art/Lessons in simple scenery, all with one width of line.

Run it after a change here or to one of the figures, and commit the page-*.svg files that it writes.
"""
import math
import xml.etree.ElementTree as ET
from pathlib import Path

LESSONS = Path(__file__).parent
INK, LINE = '#5A3422', 3.2
TWIG = '#8F5C2C'  # Nearly as dark as its outline: a single line stands for both.
RAINBOW = ['#E4574C', '#FF8A4C', '#FFD23F', '#6DB84E', '#4FA8DC', '#8A74CF']
DAY, NIGHT, YELLOW = '#BFE9F8', '#4B4A9B', '#FFD23F'


def shape(d, fill):
    return f'<path d="{d}" fill="{fill}"/>'


def disc(x, y, r, fill):
    return f'<circle cx="{x:.1f}" cy="{y:.1f}" r="{r:.1f}" fill="{fill}"/>'


def at(x, y, scale, *parts):
    return f'<g transform="translate({x} {y}) scale({scale})" stroke-width="{LINE / scale:.2f}">{"".join(parts)}</g>'


def figure(name, x, y, scale, mirrored=False, outlined=(), closed=False):
    """A drawing of 256 x 256 with its middle at x, y.

    Shapes of the colours in `outlined` get a line of their own. `closed` closes open outlines, through which paint would run out.
    """
    def restroke(parent, scale):
        for element in list(parent):
            element.tag = element.tag.split('}')[-1]
            transform = element.get('transform', '')
            own = scale * (abs(float(transform.split('scale(')[1].replace(')', ' ').split()[0])) if 'scale(' in transform else 1)
            if element.get('fill') in outlined:
                element.set('stroke', INK)
            if element.get('stroke') == INK:
                # A limb is a light line over a wider dark one.
                light = [other for other in parent if other.get('stroke') not in (None, INK)
                         and other.get('d', '').split()[:2] == element.get('d', '?').split()[:2] and element.get('fill') == 'none']
                if light and light[0].get('stroke') == TWIG:
                    parent.remove(light.pop())
                width = float(light[0].get('stroke-width')) + 2 * LINE / own if light else LINE / own
                if closed and element.get('d') and element.get('fill') != 'none':
                    element.set('d', element.get('d').rstrip('Z ') + ' Z')
                element.set('stroke-width', f'{width:.2f}')
            restroke(element, own)

    root = ET.parse(LESSONS.parent / 'art' / 'Lessons' / f'{name}.svg').getroot()
    restroke(root, scale)
    body = ''.join(ET.tostring(part, encoding='unicode') for part in root)
    return f'<g stroke="none" transform="translate({x} {y}) scale({-scale if mirrored else scale} {scale}) translate(-128 -128)">{body}</g>'


def land(y, rise, fill):
    return shape(f'M-10 {y} C90 {y - rise} 170 {y - rise} 240 {y - rise / 4} S360 {y + rise / 3} 410 {y - rise / 3} V510 H-10 Z', fill)


def waves(y, shift, fill):
    return shape(f'M{-80 + shift} {y} ' + 'q40 30 80 0 ' * 7 + 'V510 H-80 Z', fill)


def cloud(x, y, scale=1):
    return at(x, y, scale, shape('M-38 18 A17 17 0 0 1 -34 -15 A24 24 0 0 1 10 -22 A19 19 0 0 1 38 -10 A14 14 0 0 1 38 18 Z', '#FFFFFF'))


def rainbow(x, y, radius, band):
    return ''.join(f'<path d="M{x - r} {y} A{r} {r} 0 0 1 {x + r} {y}" fill="{fill}"/>'
                   for r, fill in zip(range(radius, 0, -band), RAINBOW + [DAY]))


def points(count, outer, inner):
    corners = [((inner if i % 2 else outer), math.pi * i / count) for i in range(2 * count)]
    return 'M' + ' L'.join(f'{r * math.sin(turn):.1f} {-r * math.cos(turn):.1f}' for r, turn in corners) + ' Z'


def star(x, y, radius, count=5):
    return at(x, y, 1, shape(points(count, radius, radius / 2), YELLOW))


def sun(x, y):
    smile = f'<path d="M-11 7 Q0 18 11 7" fill="none"/><g stroke="none">{disc(-10, -6, 3.4, INK)}{disc(10, -6, 3.4, INK)}</g>'
    return at(x, y, 1, shape(points(11, 54, 37), '#FF8A4C'), disc(0, 0, 29, YELLOW), smile)


def flower(x, y, fill):
    tips = [f'{15 * math.sin(math.pi * i / 3):.1f} {15 * math.cos(math.pi * i / 3):.1f}' for i in range(7)]
    return at(x, y, 1, shape(f'M{tips[0]} ' + ' '.join(f'A8.5 8.5 0 1 0 {tip}' for tip in tips[1:]) + ' Z', fill), disc(0, 0, 8, YELLOW))


def butterfly(x, y):
    wing = shape('M0 0 C10 -40 48 -34 36 -4 C32 2 26 3 22 3 C44 20 14 42 0 6 Z', '#F4A3C6') + disc(22, -13, 6.5, YELLOW)
    return at(x, y, 1, wing, f'<g transform="scale(-1 1)">{wing}</g>', '<ellipse rx="6" ry="20" fill="#8A74CF"/>')


def ark(x, y):
    hull = 'M-168 -24 Q-140 0 -110 0 H110 Q140 0 168 -24 Q168 10 152 38 H-152 Q-168 10 -168 -24 Z'
    return at(x, y, 1, shape('M-92 4 V-66 H92 V4 Z', '#F8BC68'), *[disc(dx, -31, 17, '#FFE98A') for dx in (-54, 0, 54)],
              shape('M-116 -62 L-78 -108 H78 L116 -62 Z', '#E4574C'), shape('M-152 38 H152 Q130 104 70 108 H-70 Q-130 104 -152 38 Z', '#8F5C2C'),
              shape(hull, '#C98F57'), shape('M-24 72 V38 A24 24 0 0 1 24 38 V72 Z', '#F8BC68'))


def meadow(y):
    return land(y, 50, '#A8D88A') + land(y + 80, -30, '#6DB84E')


def night(y):
    return land(y, 46, '#3BABA9') + land(y + 74, -28, '#6DB84E')


SPOTS = ('#C98240', '#B87539')
PAGES = {
    'in-the-beginning/page-lion': [DAY, sun(326, 72), cloud(90, 70, 1.2), meadow(260), figure('Animals/lion', 196, 290, 1.4),
                                   flower(50, 455, '#F4789E'), flower(200, 464, '#8A74CF'), flower(348, 452, '#E4574C')],
    'in-the-beginning/page-whale': [DAY, sun(70, 70), cloud(310, 56), waves(190, 0, '#8ADAD6'), waves(350, 40, '#4FA8DC'),
                                    figure('Creation/whale', 200, 226, 1.35, outlined=['#EAF7FC']), land(474, 24, '#FFE98A'),
                                    figure('Creation/crab', 96, 436, 0.5), figure('Animals/fish', 296, 416, 0.5, outlined=['#F08A3C'])],
    'in-the-beginning/page-garden': [DAY, sun(326, 70), cloud(74, 46, 0.9), meadow(310), figure('Creation/plants', 196, 270, 1.5),
                                     butterfly(336, 200), flower(70, 462, '#8A74CF'), flower(300, 464, '#E4574C')],
    'noahs-ark/page-ark': [DAY, rainbow(200, 190, 180, 16), cloud(62, 186, 1.2), cloud(338, 186, 1.2), waves(330, 0, '#8ADAD6'), ark(200, 296),
                           waves(378, 40, '#4FA8DC'), figure('Animals/fish', 110, 446, 0.5),
                           figure('Animals/fish', 296, 448, 0.44, mirrored=True)],
    'noahs-ark/page-dove': [DAY, sun(326, 70), cloud(84, 60, 1.2), cloud(320, 310), shape('M10 430 Q100 270 210 430 Z', '#6DB84E'),
                            figure('Noah/dove', 200, 205, 1.45), waves(392, 0, '#8ADAD6'), waves(428, 40, '#4FA8DC'), waves(464, 0, '#3E8FC7')],
    'noahs-ark/page-giraffes': [DAY, rainbow(200, 330, 310, 20), meadow(310), figure('Animals/giraffe', 104, 290, 1.3, outlined=SPOTS),
                                figure('Animals/giraffe', 300, 316, 1.1, mirrored=True, outlined=SPOTS), flower(204, 466, '#F4789E')],
    'jesus-is-born/page-angel': [NIGHT, star(50, 56, 32), star(200, 40, 24), star(348, 64, 34), star(104, 98, 18), star(300, 112, 18), night(380),
                                 disc(200, 202, 112, '#FFE98A'), figure('Christmas/angel', 200, 290, 1.45)],
    'jesus-is-born/page-shepherd': [NIGHT, figure('Creation/moon', 326, 84, 0.55), star(46, 48, 28), star(160, 40, 20), star(250, 170, 22),
                                    night(300), figure('Christmas/shepherd_boy', 200, 290, 1.45)],
    'jesus-is-born/page-manger': [NIGHT, star(44, 50, 24), star(356, 50, 24), shape('M30 430 V200 L200 110 L370 200 V430 Z', '#C98F57'),
                                  shape('M4 196 L200 92 L396 196 L380 224 L200 128 L20 224 Z', '#F0B502'), star(200, 58, 52, 8),
                                  land(420, 16, '#FFE98A'), figure('Christmas/mary', 96, 340, 1.15), figure('Christmas/child', 272, 366, 0.95)],
    'sampler/page-sheep': [DAY, sun(70, 70), cloud(300, 70, 1.2), meadow(250), figure('Animals/sheep', 200, 290, 1.35, closed=True),
                           flower(46, 456, '#F4789E'), flower(354, 456, '#8A74CF')],
}

for name, (sky, *parts) in PAGES.items():
    (LESSONS / f'{name}.svg').write_text(
        '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 400 500" width="400" height="500">\n'
        f'<rect width="400" height="500" fill="{sky}"/>\n'
        f'<g stroke="{INK}" stroke-width="{LINE}" stroke-linejoin="round" stroke-linecap="round">\n' + '\n'.join(parts) + '\n</g>\n</svg>\n')
