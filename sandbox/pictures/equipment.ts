/*
 * Draws garden lamps, pumps, pots, hand tools and bagged goods as strings of SVG markup, with one
 * painter for each kind of article. A painter takes a `Sketch`, asks it for a colour or a form,
 * and joins the strings from the drawing helpers into one picture. SVG paints in document order,
 * so the order of the joined parts is the depth order: the floor shadow comes first and whatever
 * lies in front comes last. The two bags share a frame built by a factory, and the pot and the
 * planter share a plant helper. The painters are gathered in one object at the end.
 */
import { clump, floorShadow } from './foliage.ts'
import { at, darker, lighter, line, oval, placed, polygon, shape, type Sketch } from './sketch.ts'
import { box, grains, project, turned } from './solid.ts'

const steel = '#aab4b8'
/**
 * Shared by the sprinkler, hose, shears and shovel, so a change here recolours all four. The bags
 * and the other articles carry their own lists.
 */
const shop = ['#2cb476', '#e8643c', '#3b82c4', '#f0ab2c'] as const

/**
 * Gives the pot and the planter their greenery. Both call it once and place the result several
 * times, so all plants in one container have the same leaf and blossom.
 */
const plant = (sketch: Sketch) =>
  clump(sketch, {
    leaf: sketch.vary(['oval', 'small', 'blade']),
    colour: '#5a9f46',
    blossom: sketch.vary(['#ff8fb0', '#ffcb47', '#ffffff', '#b08be8']),
    blossomSize: 4.4,
  })

function gardenlamp(sketch: Sketch): string {
  const metal = sketch.vary(['#3a444b', '#5b4a3c', '#2f4f47'])
  const pole = sketch.gradient([lighter(metal, 0.35), metal, darker(metal, 0.3)], true)
  const light = sketch.gradient(['#fff8dc', '#ffd77a'])
  const glow = oval(sketch.glow('#ffce62', 0.6), 200, 108, 120, 110)
  // The three heads are alternatives for the same pole, all centred on x 200 and ending near y
  // 150, where the pole starts. A new head has to keep to that centre and height or it will float
  // beside the pole.
  const head = sketch.vary([
    shape(light, 'M164 88L176 146H224L236 88z') +
      line(metal, 4, 'M164 88L176 146H224L236 88M200 88V146') +
      shape(metal, 'M152 90Q186 78 192 58H208Q214 78 248 90z') +
      oval(metal, 200, 54, 6, 7),
    oval(light, 200, 108, 40, 40) + shape(metal, 'M176 142h48l-8 14h-32zM186 66q14-10 28 0l-3 6h-22z'),
    shape(light, 'M168 72h64v72h-64z') +
      shape(metal, 'M158 60h84v13h-84zM164 142h72v12h-72z') +
      line(metal, 4, 'M168 72v72M232 72v72M168 108h64'),
  ])
  // The glow goes down before the pole and head, so it shines from behind them and doesn't wash
  // out the metal.
  return (
    floorShadow(sketch, 206, 350, 96) +
    glow +
    shape(pole, 'M193 150h14l4 176h-22zM178 326h44l8 22h-60z') +
    shape(lighter(metal, 0.2), 'M186 196h28v7h-28zM184 300h32v7h-32z') +
    head
  )
}

function lawnlamp(sketch: Sketch): string {
  const metal = sketch.vary(['#3c474e', '#8a6a4e', '#dedbd2'])
  const grass = clump(sketch, { leaf: 'blade', colour: '#6fae46' })
  // The lamp is stacked by matching heights: the cap ends at y 156, the glass runs from 156 to
  // 204, and the post starts at 204. Moving one part means moving its neighbours. In each pair
  // given to `turned`, the first number is the half width and the second the height on the canvas.
  const lamp =
    turned(
      sketch,
      200,
      [
        [40, 130],
        [40, 152],
        [30, 156],
      ],
      metal,
    ) +
    shape(sketch.gradient(['#fff9e2', '#ffd26d']), 'M172 156h56v48h-56z') +
    line(metal, 4, 'M172 156v48M190 156v48M210 156v48M228 156v48') +
    turned(
      sketch,
      200,
      [
        [32, 204],
        [30, 220],
        [30, 334],
      ],
      metal,
    )
  // The tufts are drawn last, at 0.42 by 0.36 of their size, so they hide the place where the post
  // at y 334 meets the grass oval.
  return (
    floorShadow(sketch, 206, 344, 150) +
    oval(sketch.glow('#ffd060', 0.6), 200, 190, 130, 110) +
    oval('#6ea545', 200, 338, 128, 18) +
    lamp +
    [
      [120, 332],
      [158, 342],
      [252, 340],
      [288, 332],
    ]
      .map(([x = 0, y = 0]) => placed(grass, x, y, 0.42, 0.36))
      .join('')
  )
}

function lantern(sketch: Sketch): string {
  const colour = sketch.vary(['#a9aca4', '#8b9391', '#c4b59c'])
  const side = sketch.gradient([lighter(colour, 0.35), colour, darker(colour, 0.35)], true)
  const moss = clump(sketch, { leaf: 'small', colour: '#6c9a44' })
  // The glow lies over the lit window but under its bars, which keeps the bars dark. The roof
  // follows and covers the top of the glow, which reaches up to y 126. The moss comes last so that
  // it overlaps the foot.
  return (
    floorShadow(sketch, 206, 346, 130) +
    shape(
      side,
      'M132 346l14-28h108l14 28zM176 318l6-86h36l6 86zM138 232l16-20h92l16 20-10 12H148zM158 212v-62h84v62z',
    ) +
    shape('#ffdc85', 'M180 164h40v42h-40z') +
    oval(sketch.glow('#ffc857', 0.65), 200, 184, 62, 58) +
    line(darker(colour, 0.3), 4, 'M200 164v42M180 185h40') +
    shape(side, 'M92 148Q150 132 176 96h48q26 36 84 52-4 14-20 12H112q-16 2-20-12zM186 96q-8-18 14-36 22 18 14 36z') +
    line(lighter(colour, 0.5), 2.5, 'M94 147Q150 132 176 97h48') +
    grains(colour, () => [sketch.between(150, 250), sketch.between(108, 336)], 46) +
    placed(moss, 122, 342, 0.46, 0.26) +
    placed(moss, 284, 344, 0.36, 0.22)
  )
}

function sprinkler(sketch: Sketch): string {
  const colour = sketch.vary(shop)
  // Nine jets fan out from the nozzle at 200, 128, with `i - 4` running from -4 to 4. The middle
  // one has its control point at 200, 46 and ends at 200, 150, so it goes straight up and back.
  // The first bends through 96, 66 and lands at 32, 186, so outer jets fly wider and fall lower.
  const water = Array.from(
    { length: 9 },
    (_, i) =>
      `M200 128Q${at(200 + (i - 4) * 26, 46 + Math.abs(i - 4) * 5)} ${at(200 + (i - 4) * 42, 150 + Math.abs(i - 4) * 9)}`,
  ).join('')
  // The same jets are stroked twice, as blue dashes 1 unit long with gaps of 11 and then as a thin
  // pale line. Both lie beneath the nozzle, which hides their common start. From the dark collar
  // down, each turned section starts 2 to 4 units above the end of the one before, so no gap shows
  // between them.
  return (
    floorShadow(sketch, 206, 344, 110) +
    line('#7cc6e4', 4, water, 'stroke-dasharray="1 11"') +
    line('#b4e0ef', 2.4, water, 'opacity=".8"') +
    turned(
      sketch,
      200,
      [
        [14, 124],
        [16, 150],
        [20, 156],
      ],
      colour,
    ) +
    turned(
      sketch,
      200,
      [
        [46, 158],
        [46, 180],
        [36, 190],
      ],
      '#3c474d',
    ) +
    turned(
      sketch,
      200,
      [
        [32, 188],
        [32, 230],
        [30, 296],
      ],
      '#4a565d',
    ) +
    turned(
      sketch,
      200,
      [
        [38, 292],
        [38, 310],
        [24, 318],
      ],
      colour,
    ) +
    turned(
      sketch,
      200,
      [
        [19, 316],
        [19, 330],
        [18, 342],
      ],
      '#39434a',
    ) +
    line('#2c353a', 2, 'M168 206v78M180 208v80M192 210v80M206 210v80M220 209v79M230 206v78', 'opacity=".55"')
  )
}

function pump(sketch: Sketch): string {
  const colour = sketch.vary(['#3b82c4', '#2c9c68', '#e8643c'])
  const body = sketch.gradient([lighter(colour, 0.45), colour, darker(colour, 0.4)])
  const metal = sketch.gradient(['#eef2f3', '#9fabb0', '#5f6c73'])
  let fins = ''
  // Gives 11 cooling fins, at x 190, 201 and so on up to 300, which keeps them inside the motor
  // body between 168 and 324.
  for (let x = 190; x < 304; x += 11) fins += `M${x} 178v84`
  // The bolts sit on a circle of radius 55, between the inner disc at 44 and the rim at 66. Their
  // step of 1.05 radians is just over a sixth of a turn, so six of them go round almost evenly; a
  // different count needs a different step.
  return (
    floorShadow(sketch, 205, 318, 170, 26) +
    shape('#39444b', 'M86 292h240v18H86zM180 262h30v34h-30zM272 262h30v34h-30z') +
    shape(body, 'M168 172H304Q324 172 324 192V246Q324 268 304 268H168z') +
    line(darker(colour, 0.35), 3, fins, 'opacity=".55"') +
    shape('#39444b', 'M316 180q24 4 24 40t-24 40z') +
    shape(body, 'M206 142h72v32h-72z') +
    shape('#f6f3e6', 'M220 150h44v14h-44z') +
    shape(metal, 'M100 108h44v50h-44zM92 100h60v14H92z') +
    oval(metal, 128, 220, 66, 66) +
    oval(darker(steel, 0.2), 128, 220, 44, 44) +
    oval(metal, 128, 220, 36, 36) +
    shape(metal, 'M48 200h32v42H48zM40 192h13v58H40z') +
    [0, 1, 2, 3, 4, 5]
      .map((i) => oval('#56636a', 128 + Math.cos(i * 1.05) * 55, 220 + Math.sin(i * 1.05) * 55, 4.5, 4.5))
      .join('')
  )
}

function hose(sketch: Sketch): string {
  const colour = sketch.vary(shop)
  let body = floorShadow(sketch, 205, 318, 180, 34)
  for (let i = 0; i < 5; i++) {
    // Loops are stacked from the floor up, at y 288, 267, 246, 225 and 204, so each lies over the
    // one below. The radius switches between 136 and 132, which makes the coil look slightly
    // uneven. The step of 21 is less than the 23 wide outline, so neighbouring loops touch.
    const [y, r] = [288 - i * 21, 136 - (i % 2) * 4]
    // The loop is made of two half ellipses because SVG draws nothing for an arc that ends where
    // it starts.
    const ring = `M${200 - r} ${y}a${r} 48 0 1 0 ${2 * r} 0a${r} 48 0 1 0 ${-2 * r} 0z`
    body +=
      line(darker(colour, 0.38), 23, ring) +
      line(colour, 18, ring) +
      line(lighter(colour, 0.5), 3.5, ring, 'transform="translate(0-5)"')
  }
  // The loose end is drawn after the coil so that it hangs in front. It finishes at 292, 338, the
  // same point the nozzle group is moved to, so the two must change together.
  const end = 'M318 222Q352 250 338 296T292 338'
  return (
    body +
    line(darker(colour, 0.38), 23, end) +
    line(colour, 18, end) +
    line(lighter(colour, 0.5), 3, end, 'transform="translate(-3-3)"') +
    `<g transform="translate(292 338)rotate(66)">${shape('#3b464d', 'M-13-4h26v34h-26z')}${shape('#e9b23d', 'M-10 28h20l-4 26h-12z')}</g>`
  )
}

function pipes(sketch: Sketch): string {
  const colour = sketch.vary(['#f3f4f1', '#3b82c4', '#59656d', '#3fae78'])
  const down = sketch.gradient([lighter(colour, 0.6), colour, darker(colour, 0.35)])
  // The two gradients hold the same colours and differ only in the last argument. `across` fills
  // the upright tubes and `down` the level ones, so that the shading runs round each tube rather
  // than along it.
  const across = sketch.gradient([lighter(colour, 0.6), colour, darker(colour, 0.35)], true)
  const hole = darker(colour, 0.6)
  // Fittings are drawn around their own 0, 0 and moved into place below. The dark ovals come after
  // the tubes because they are the open mouths.
  const tee =
    shape(across, 'M-24-70h48v72h-48zM-30-80h60v26h-60z') +
    shape(down, 'M-84-24H84V24H-84zM-94-31h28v62h-28zM66-31h28v62H66z') +
    oval(hole, 0, -80, 24, 6) +
    oval(lighter(colour, 0.2), 94, 0, 7, 31) +
    oval(hole, 95, 0, 5, 24)
  const elbow =
    shape(across, 'M-22-70h44V-12Q22 24-16 24H-70V-20H-34Q-22-20-22-32z') +
    shape(across, 'M-28-78h56v24h-56z') +
    shape(down, 'M-82-27h24v58h-24z') +
    oval(hole, 0, -78, 22, 6)
  return (
    floorShadow(sketch, 205, 330, 180, 28) +
    `<g transform="translate(142 178)">${tee}</g><g transform="translate(302 268)">${elbow}</g><g transform="translate(112 300)scale(.9)">${shape(down, 'M-54-24h108v48h-108z')}${shape(down, 'M-14-31h28v62h-28z')}${oval(lighter(colour, 0.2), 54, 0, 6, 24)}${oval(hole, 55, 0, 4, 18)}</g>`
  )
}

function pot(sketch: Sketch): string {
  const colour = sketch.colour(['#c66f48', '#e9e4d8', '#4d7187', '#59646a', '#6f9c7c'])
  const forms = sketch.vary([
    [
      [104, 208],
      [98, 232],
      [66, 344],
    ],
    [
      [76, 196],
      [120, 262],
      [62, 344],
    ],
    [
      [92, 196],
      [90, 250],
      [84, 344],
    ],
  ])
  // The first pair of the chosen profile is the top edge, and everything above the pot is measured
  // from it. With 104, 208 the collar is 112 wide on each side from y 202 to 216, and the soil is
  // an oval 101 wide at y 203. The fallback is there for the type checker, since all three
  // profiles have a first pair.
  const [rim, y] = forms[0] ?? [90, 200]
  const green = plant(sketch)
  return (
    floorShadow(sketch, 206, 350, 140) +
    turned(sketch, 200, forms, colour) +
    turned(
      sketch,
      200,
      [
        [rim + 8, y - 6],
        [rim + 8, y + 8],
        [rim + 2, y + 14],
      ],
      colour,
    ) +
    oval('#4d3a2b', 200, y - 5, rim - 3, rim * 0.17) +
    [
      [-50, -34, 0.9],
      [50, -32, 0.9],
      [0, -78, 1.1],
      [0, -30, 0.9],
    ]
      .map(([dx = 0, dy = 0, s]) => placed(green, 200 + dx, y + dy, s))
      .join('')
  )
}

function planter(sketch: Sketch): string {
  const colour = sketch.colour(['#a8714a', '#59656d', '#ece8de', '#7b5a43'])
  const green = plant(sketch)
  let body = floorShadow(sketch, 205, 292, 190, 50)
  // Four boards are stacked from the bottom up, 20 apart but 18.5 high, which leaves a 1.5 joint
  // between them.
  for (let i = 0; i < 4; i++) body += box(-110, -34, -52 + i * 20, 220, 76, 18.5, colour)
  // The rim starts at height 28 and is 7 high, so the soil polygon has to lie at 35 to sit level
  // with its top. The rim also stands out 4 units beyond the boards on every side.
  body +=
    box(-114, -38, 28, 228, 84, 7, lighter(colour, 0.12)) +
    polygon('#4d3a2b', [project(-104, -28, 35), project(104, -28, 35), project(104, 36, 35), project(-104, 36, 35)])
  // Plants come in pairs, five along the length. The larger one of a pair is drawn first and set
  // higher, so the smaller one overlaps it.
  for (let i = 0; i < 5; i++)
    body +=
      placed(green, ...project(-86 + i * 43, -14, 62), 0.72) + placed(green, ...project(-80 + i * 41, 20, 50), 0.58)
  return body
}

function shears(sketch: Sketch): string {
  const colour = sketch.vary(shop)
  const blade = sketch.gradient(['#f4f7f8', '#b9c3c8', '#7d8a91'], true)
  // One half is drawn upright around the pivot at 0, 0, with the blade going up and the handle
  // going down. Turning it about that point sends blade and handle to opposite sides, which is
  // what makes the two halves cross.
  const half =
    shape(blade, 'M-9 6Q-20-80 6-158 18-90 12 8z') +
    line('#8a979e', 1.4, 'M5-140Q-4-70 0 0') +
    shape(darker(colour, 0.25), 'M10 4H-12q-4 60-22 128 4 18 20 12Q6 80 10 4z') +
    shape(colour, 'M8 4H-6q-4 60-20 126 4 14 14 8Q4 80 8 4z')
  // The transform list works from right to left, so the first half is mirrored and then turned by
  // -17 degrees, an exact reflection of the second. The second blade's tip at 6, -158 lands near
  // 252, 47 and its twin near 148, 47. The screw is added last to cover the crossing.
  return (
    floorShadow(sketch, 205, 348, 130, 16) +
    `<g transform="translate(200 196)"><g transform="rotate(-17)scale(-1 1)">${half}</g><g transform="rotate(17)">${half}</g>${oval('#56636a', 0, 4, 13, 13)}${oval('#c7d0d4', -2, 2, 6, 6)}</g>`
  )
}

function shovel(sketch: Sketch): string {
  const colour = sketch.vary(shop)
  const wood = sketch.gradient(['#e3b880', '#c08e56', '#8d6238'], true)
  const metal = sketch.gradient(['#e8edef', '#a3afb5', '#66737a'], true)
  // The handle serves both tools. Its shaft ends at y 60, and the sockets of spade and fork start
  // at 26, so whichever tool follows covers the end of the wood.
  const handle =
    shape(wood, 'M-7-150H7V60H-7z') +
    line(colour, 13, 'M-26-176H26') +
    line(darker(colour, 0.2), 8, 'M-26-176Q-22-152 0-146 22-152 26-176')
  const spade =
    shape(metal, 'M-38 62H38L36 122Q24 160 0 176-24 160-36 122z') +
    shape(metal, 'M-10 26h20l4 40h-28z') +
    line('#7c8a91', 2, 'M0 70V158', 'opacity=".6"')
  const fork =
    line(
      sketch.gradient(['#b9c3c8', '#66737a']),
      7,
      'M-36 160V78Q-36 62-20 62H20Q36 62 36 78V160M-12 62V166M12 62V166',
    ) + shape(metal, 'M-9 26h18l3 38h-24z')
  return (
    floorShadow(sketch, 205, 362, 130, 14) +
    `<g transform="translate(142 190)rotate(-8)scale(.96)">${handle}${spade}</g><g transform="translate(266 190)rotate(9)scale(.96)">${handle}${fork}</g>`
  )
}

function wateringcan(sketch: Sketch): string {
  const colour = sketch.vary(['#2cb476', '#f0ab2c', '#6f93a8', '#e8775a'])
  // The handle and spout come before the body, which hides the places where they join. The lower
  // end of the handle stops at 292, 296, just inside the body's edge of about 294 at that height.
  return (
    floorShadow(sketch, 215, 336, 150) +
    line(darker(colour, 0.3), 14, 'M196 150Q300 70 328 190T292 296') +
    line(lighter(colour, 0.1), 8, 'M196 148Q300 68 328 188T292 294') +
    shape(
      sketch.gradient([lighter(colour, 0.2), darker(colour, 0.2)]),
      'M156 290Q104 236 74 130L90 122Q120 200 160 230z',
    ) +
    `<g transform="translate(80 124)rotate(-28)">${shape(darker(colour, 0.1), 'M-34-16h68l-22 24h-24z')}${oval(lighter(colour, 0.35), 0, -16, 34, 9)}${[-20, -8, 4, 16].map((x) => oval(darker(colour, 0.4), x, -16, 2.4, 1.6)).join('')}</g>` +
    turned(
      sketch,
      216,
      [
        [66, 176],
        [74, 220],
        [80, 330],
      ],
      colour,
    ) +
    oval(darker(colour, 0.5), 216, 176, 56, 10) +
    shape(lighter(colour, 0.1), 'M150 176q66-34 132 0-66-8-132 0z') +
    line(lighter(colour, 0.5), 3, 'M141 238q76 24 150 0', 'opacity=".6"')
  )
}

function mower(sketch: Sketch): string {
  const colour = sketch.vary(['#e5533d', '#2cb476', '#f0902c'])
  // Tyre, rim and hub are concentric and scale with the radius, so a wheel of 35 has a rim of
  // about 19 and a hub of about 8.
  const wheel = (x: number, y: number, r: number) =>
    oval('#2e373c', x, y, r, r) +
    oval(lighter(colour, 0.1), x, y, r * 0.55, r * 0.55) +
    oval('#e7ecee', x, y, r * 0.22, r * 0.22)
  // The push bar is drawn first so that the housing covers its lower ends. Both wheels touch the
  // ground at y 341, as 314 + 27 and 306 + 35, so a new radius needs a new centre height.
  return (
    floorShadow(sketch, 195, 338, 185, 22) +
    line('#4a565d', 9, 'M222 246L338 92H362') +
    line('#2e373c', 13, 'M332 92H366') +
    line('#9aa7ae', 4, 'M236 246L340 106') +
    shape(sketch.gradient(['#5b6970', '#333d43']), 'M222 214Q300 196 318 262L296 310 226 288z') +
    shape(
      sketch.gradient([lighter(colour, 0.3), colour, darker(colour, 0.3)]),
      'M46 300Q44 248 96 240H218Q254 244 258 306L250 318H58z',
    ) +
    shape(sketch.gradient(['#5b6970', '#2e373c']), 'M104 188H188L200 242H92z') +
    shape(colour, 'M112 174h68l8 18h-84z') +
    line('#8b989f', 3, 'M112 206h70M109 217h77M107 228h82') +
    shape('#f5f2e6', 'M70 264h54v10H70z', 'opacity=".85"') +
    wheel(86, 314, 27) +
    wheel(240, 306, 35)
  )
}

/**
 * Returns a painter, so the colours are chosen on each drawing and not when the bag is defined.
 * `art` draws the emblem straight in canvas coordinates and is also given the middle, x 200.
 */
const bag = (art: (sketch: Sketch, x: number) => string, tones: readonly string[]) => (sketch: Sketch) => {
  const colour = sketch.vary(tones) ?? ''
  const side = sketch.gradient([lighter(colour, 0.25), colour, darker(colour, 0.28)], true)
  // The emblem goes over the pale label and under the long highlight. It isn't clipped, so it has
  // to stay within the label, roughly x 124 to 276 and y 113 to 284.
  return (
    floorShadow(sketch, 205, 346, 150, 20) +
    shape(
      side,
      'M104 82Q112 70 104 58H296Q288 70 296 82 316 200 302 330 298 348 282 346 200 354 118 346 102 348 98 330 84 200 104 82z',
    ) +
    line(darker(colour, 0.35), 2, 'M106 82Q200 90 294 82', 'stroke-dasharray="7 5"') +
    shape('#fdfbf3', 'M124 118Q200 108 276 118L280 284Q200 296 120 284z') +
    art(sketch, 200) +
    shape(lighter(colour, 0.5), 'M118 96Q108 200 116 334l9 4Q114 200 126 94z', 'opacity=".35"') +
    shape(darker(colour, 0.1), 'M138 304h124v8H138zM160 320h80v6h-80z')
  )
}

const fertiliser = bag(
  (sketch) =>
    oval('#e6f3df', 200, 196, 62, 62) +
    shape('#2f9c57', 'M197 250Q200 200 200 176h5q0 40-1 74z') +
    shape('#43b56c', 'M202 200Q158 200 152 152 198 150 202 200z') +
    shape('#2f9c57', 'M203 184Q206 140 252 138 250 184 203 184z') +
    shape('#7a5a40', 'M150 244q50-18 100 0-20 16-50 16t-50-16z') +
    grains('#c49a74', () => [sketch.between(172, 228), sketch.between(242, 256)], 16),
  ['#2cb476', '#f0ab2c', '#3b82c4', '#e8643c'],
)

/**
 * The earth's surface lies at y 214 or higher, and the grains start at 218, so none of them hangs
 * in the sky. The seedling is placed last, over both sky and earth.
 */
const soil = bag(
  (sketch) =>
    shape('#cfe6f0', 'M134 130h132v90H134z') +
    shape('#5b4332', 'M134 214q30-34 66-26t66 20v66H134z') +
    grains('#8a674c', () => [sketch.between(140, 260), sketch.between(218, 270)], 40) +
    placed(clump(sketch, { leaf: 'oval', colour: '#57a848', blossom: '#ffcb47', blossomSize: 5 }), 200, 168, 0.74),
  ['#7a5a40', '#4f8f5a', '#d98a3c'],
)

/**
 * Every entry takes a sketch and returns markup, so a caller can pick one by its key. The object
 * must stay below `fertiliser` and `soil`, which are constants and can't be read before they are
 * set.
 */
export const equipment = {
  gardenlamp,
  lawnlamp,
  lantern,
  sprinkler,
  pump,
  hose,
  pipes,
  pot,
  planter,
  shears,
  shovel,
  wateringcan,
  mower,
  fertiliser,
  soil,
}
