#!/usr/bin/env python3
"""Lays out the research trees: writes res/layouts/researchTrees/ from technology.json.

A technology stands below all the technologies that it needs. Lines are numbered in the order in which the client
uses them: technology by technology as in the tree, with a line for each technology that it needs.
"""
import json
import math
import pathlib

ROOT = pathlib.Path(__file__).resolve().parent.parent
TREES = {
    'military': 'collegeWarScrollView', 'cityDevelop': 'collegeDevelopScrollView',
    'anchor': 'collegeDefScrollView', 'resource': 'collegeResScrollView',
    'special': 'collegeSpecialScrollView', 'soldier': 'collegeSoldierScrollView',
    'leader': 'collegeCommanderScrollView', 'hero': 'collegeHeroScrollView',
    'advancedMilitary': 'collegeAdvancedMilitaryScrollView'}
WAR_CONTENT, WAR_VIEW, WAR_BESIDE = 3030, 1036, 300
WAR_BASE = 120                  # how far a technology of the war academy stands above its place
WIDTH, ROW, VIEW = 640, 214, 860
EDGE = 80                       # from a technology's middle to the side of the tree
HEAD, FOOT = 100, 130           # space above the first row, and below the last
STATUS = 112                    # the first edition shows the running research below the tree
ABOVE = 64                      # how far above a technology's middle its lines end; its name stands below
MOST_LINES = 50
BENT = '21003'                  # the lines of this technology have a corner, and take two pictures each


def rows_of(ids, techs):
    """The technologies row by row. If a row would get too long, each group of connected technologies gets rows of
    its own."""
    depth, group = {}, {}
    for i in ids:
        needed = [str(n) for n in techs[i].get('needTech', [])[::2] if str(n) in depth]
        depth[i] = 1 + max((depth[n] for n in needed), default=-1)
        joined = {group[n] for n in needed} | {i}
        for other, g in list(group.items()):
            if g in joined:
                group[other] = i
        group[i] = i
    groups = {}
    for i in ids:
        groups.setdefault(group[i], []).append(i)
    rows = level_rows(ids, depth)
    if max(map(len, rows)) <= 4:
        return rows
    return [row for members in groups.values() for row in level_rows(members, depth)]


def level_rows(ids, depth):
    return [[i for i in ids if depth[i] == d] for d in range(max(depth[i] for i in ids) + 1)]


def middle(numbers):
    return sum(numbers) / len(numbers) if numbers else WIDTH / 2


def spread(wished, gap):
    """Returns places side by side, each as near to the wished place as the gap allows."""
    at = list(wished)
    for _ in range(200):
        for k in range(len(at) - 1):
            push = max(0, gap - (at[k + 1] - at[k])) / 2
            at[k] -= push
            at[k + 1] += push
        for k in range(len(at)):
            at[k] = min(max(at[k], EDGE + gap * k), WIDTH - EDGE - gap * (len(at) - 1 - k))
    return [round(x) for x in at]


def places(ids, techs):
    rows = rows_of(ids, techs)
    height = max(VIEW - STATUS, HEAD + ROW * (len(rows) - 1) + FOOT)
    at = {}
    for r, row in enumerate(rows):
        wish = {i: middle([at[str(n)][0] for n in techs[i].get('needTech', [])[::2] if str(n) in at])
                for i in row}
        row.sort(key=wish.get)
        xs = spread([wish[i] for i in row], 200 if len(row) < 4 else 160)
        at.update({i: (x, height - HEAD - ROW * r) for i, x in zip(row, xs)})
    return height, at


def line(number, start, end, picture):
    frame, length = picture
    dx, dy = end[0] - start[0], end[1] - start[1]
    return {f'FLIP_Sprite_{number}': [round((start[0] + end[0]) / 2), round((start[1] + end[1]) / 2)],
            'frame': frame, 'rotation': round(-math.degrees(math.atan2(dy, dx)), 1),
            'scale': [round(math.hypot(dx, dy) / length, 3), 1]}


def lines(ids, techs, at, below, picture):
    needed = {i: [str(n) for n in techs[i].get('needTech', [])[::2]] for i in ids}
    found = []
    for i in ids:
        for n in needed[i]:
            start, end = (at[n][0], at[n][1] - below), (at[i][0], at[i][1] + ABOVE)
            corner = (start[0], (start[1] + end[1]) / 2) if start[0] == end[0] else (start[0], end[1])
            found += [(i, start, corner), (i, corner, end)] if i == BENT else [(i, start, end)]
    if len(found) > MOST_LINES:  # technologies that no other needs get no lines
        last = {i for i in ids if not any(i in others for others in needed.values())}
        found = [f for f in found if f[0] not in last]
    return [line(k + 1, start, end, picture) for k, (_, start, end) in enumerate(found)]


def write(name, size, children, beside=(), view=VIEW):
    text = ',\n    '.join(json.dumps(c) for c in children)
    scroll, height, inner = size
    (ROOT / f'res/layouts/researchTrees/{name}.json').write_text(
        f'{{"size": [{WIDTH}, {view}], "children": [\n' +
        ''.join(f'  {json.dumps(b)},\n' for b in beside) +
        f'  {{"{scroll}": [0, {view}, {WIDTH}, {height}], "anchor": [0, 1], '
        f'"inner": [{WIDTH}, {inner}], "children": [\n    {text}]}}]}}\n')


def war_tree(techs):
    """The war academy's tree. The client draws its lines itself, or copies those of the layout."""
    ids = [i for i in techs if techs[i]['tree'] == 'wartechnology']
    rows, at = rows_of(ids, techs), {}
    step = (WAR_CONTENT - HEAD - FOOT - 100) // (len(rows) - 1)
    for r, row in enumerate(rows):
        wish = [middle([at[str(n)][0] for n in techs[i].get('needTech', [])[::2]]) for i in row]
        for i, x in zip(row, spread(wish, WAR_BESIDE)):
            at[i] = [x, WAR_CONTENT - HEAD - 40 - step * r - WAR_BASE]
    points = [{f'CCS_collegeScrollSingle_{k + 1}': at[i], 'layout': 'researchPlace'} for k, i in enumerate(ids)]
    effects = [{'Bottom_Node_effect': [320, 568]}, {'Top_Node_effect_bg': [320, 568]}]
    single = [{'node_single': [0, 0], 'layout': 'warTechnologyScrollSingle'}]
    size = ('Size_ScrollView', WAR_VIEW - STATUS, WAR_CONTENT)
    write('warTechnologyScrollView', size, single + points, effects, WAR_VIEW)
    lines = {'FNoChange_Node_lines': [0, 0], 'children': [
        war_line('Middle', 0, step), war_line('Left', -75, step), war_line('Right', 75, step),
        war_line('Left_Max', -WAR_BESIDE // 2, step), war_line('Right_Max', WAR_BESIDE // 2, step)]}
    write('zym_warTechnologyScrollView', size, single + points, effects + [lines], WAR_VIEW)


def war_line(name, x, step):
    """A line from a technology at x to the next one, a row further down. The line is dark; a node inside has the same
    line lit, whose pieces grow in width."""
    start, bend, end = WAR_BASE - 96, WAR_BASE - 150, WAR_BASE - step + 70
    pieces = [((x, start), (x, bend)), ((x, bend), (0, bend)), ((0, bend), (0, end))] if x else \
        [((0, start), (0, end))]

    def images(prefix, frame, height):
        return [{f'{prefix}{k + 1}': [*a, round(math.dist(a, b)), height], 'anchor': [0, 0.5],
                 'frame': frame, 'rotation': round(-math.degrees(math.atan2(b[1] - a[1], b[0] - a[0])))}
                for k, (a, b) in enumerate(pieces)]
    return {f'CCS_Line_{name}': [0, 0], 'kind': 'Node', 'children':
            images('Image_line_', 'zym_lingzhu_lzjn_cx.png', 5) +
            [{'FNoChange_IncludeSelf_Node_lightLine': [0, 0],
              'children': images('Image_light_', 'zym_lingzhu_lzjn_cx_dl.png', 7)}]}


def main():
    techs = json.loads((ROOT / 'res/config/technology.json').read_text())
    (ROOT / 'res/layouts/researchTrees').mkdir(parents=True, exist_ok=True)
    for tree, name in TREES.items():
        ids = [i for i in techs if techs[i]['tree'] == tree]
        height, at = places(ids, techs)
        points = [{f'CCS_collegeScrollSingle_{k + 1}': list(at[i]), 'layout': 'researchPlace'}
                  for k, i in enumerate(ids)]
        write(name, ('Size_ScrollView', VIEW - STATUS, height),
              lines(ids, techs, at, 98, ('college_link.png', 10)) + points)
        write('zym_' + name, ('FNoChange_IncludeSelf_Size_ScrollView', VIEW, height),
              lines(ids, techs, at, 74, ('zym_lingzhu_lzjn_cx.png', 100)) + points)
    war_tree(techs)


if __name__ == '__main__':
    main()
