/*
 * Turns a storefront preset into one self-contained HTML page of a made-up restaurant, ready to be
 * photographed. The preset's templateId picks a look, which supplies the body markup and perhaps
 * some extra CSS; the preset's theme becomes CSS custom properties that the shared rules and the
 * markup read through var(). So one layout takes on whatever colours and radius a preset brings.
 * The dishes and their SVG pictures come from sampleDishes, and the Inter fonts are read from disk
 * once, when the module loads.
 */
import { readFileSync } from 'node:fs';
import {
  presetThemeInput,
  type StorefrontPreset,
} from '@/domain/online-store/storefront/storefrontPreset';
import { resolveThemeTokens } from '@/domain/online-store/storefront/storefrontTheme';
import { DISHES, type Dish } from './sampleDishes';

const NAME = 'Casa Lenga';
const CATEGORIES = ['Entradas', 'Platos', 'Postres', 'Bebidas'];

/**
 * The font travels inside the page as base64, so the page has no file or address to load it from.
 * The name is used twice: 400Regular leads to inter/400Regular/Inter_400Regular.ttf. The path is
 * relative, so the process must run from the folder that holds node_modules, or the read throws
 * while the module loads.
 */
const interFace = (weight: number, name: string) => {
  const file = `node_modules/@expo-google-fonts/inter/${name}/Inter_${name}.ttf`;
  const font = readFileSync(file).toString('base64');
  return `@font-face{font-family:Inter;font-weight:${weight};src:url(data:font/ttf;base64,${font})}`;
};
/**
 * These are the weights that text in Inter asks for below: 400 for plain text, 600 for pills, 800
 * for headings and prices. For a weight without a face here the browser takes the nearest one or
 * thickens it artificially.
 */
const INTER = [
  interFace(400, '400Regular'),
  interFace(600, '600SemiBold'),
  interFace(800, '800ExtraBold'),
].join('');

/**
 * Unlike Inter, these families are looked up on the machine that draws, and the first one
 * installed wins, so pictures made on two machines can differ in the looks that use them.
 */
const SERIF = '"P052","Palatino Linotype",Palatino,Georgia,serif';
const MONO = '"Noto Sans Mono","DejaVu Sans Mono",monospace';

/**
 * The fixed body height equals the viewport height in run.ts, and what a look draws beyond it is
 * cut off; change both together. Each var() name must match a key of the resolved theme tokens,
 * capitals included, since custom properties are case-sensitive: a misspelt one raises no error,
 * and the declaration just loses its effect.
 */
const BASE = `*{box-sizing:border-box;margin:0}body{height:920px;overflow:hidden;background:var(--background);color:var(--text);font:14px/1.35 Inter,sans-serif}
svg{display:block;width:100%;height:100%}.photo{overflow:hidden;border-radius:var(--radius);flex:none}.row{display:flex;align-items:center;gap:12px}.grow{flex:1;min-width:0}
.muted{color:var(--muted);font-size:12px}b,h1,h2,h3{font-weight:800;line-height:1.15}.price{font-weight:800;white-space:nowrap}.pad{padding:0 18px}
.grid{display:grid;grid-template-columns:1fr 1fr;gap:12px}.card{background:var(--surface);border:1px solid var(--border);border-radius:var(--radius);overflow:hidden}
.pill{padding:8px 14px;border-radius:99px;border:1px solid var(--border);font-weight:600;font-size:12px;white-space:nowrap}.on{background:var(--primary);border-color:var(--primary);color:var(--onPrimary)}
.add{display:grid;place-items:center;width:30px;height:30px;border-radius:99px;background:var(--primary);color:var(--onPrimary);font-weight:800;font-size:17px;flex:none}`;

/**
 * The css comes after the shared rules and so overrides them at equal specificity. A look that
 * needs nothing from the preset beyond its theme can ignore the argument of draw.
 */
type Look = { css?: string; draw: (preset: StorefrontPreset) => string };

/**
 * The svg fills its box by percentage, so the style has to give a height, directly or through a
 * parent of known height. Being inline, it also beats the photo class: border-radius:0 squares the
 * corners that the theme would round.
 */
const photo = ({ picture }: Dish, style: string) =>
  `<div class="photo" style="${style}">${picture}</div>`;

/**
 * The bounds work as in slice, with the end left out, and the index passed to draw counts from the
 * start of the slice: with from = 1, the soup arrives as index 0.
 */
const all = (draw: (dish: Dish, index: number) => string, from = 0, to = DISHES.length) =>
  DISHES.slice(from, to).map(draw).join('');

/**
 * The names hang on the order of DISHES alone, and the cast silences the compiler: reordering that
 * list puts another dish behind each name, and shortening it leaves the last ones undefined.
 */
const [SALAD, SOUP, PASTA, FISH, CAKE, FRUIT] = DISHES as [Dish, Dish, Dish, Dish, Dish, Dish];

/**
 * The chosen entry gets the class "on" as well: with name "pill" and the default of 1, Platos
 * becomes a span of class "pill on" and the other three stay plain pills.
 */
const categories = (name: string, chosen = 1) =>
  CATEGORIES.map(
    (text, at) => `<span class="${name}${at === chosen ? ' on' : ''}">${text}</span>`,
  ).join('');

/**
 * Keyed by the templateId type, so a template added there doesn't compile until it has a look
 * here.
 */
const LOOKS: Record<StorefrontPreset['templateId'], Look> = {
  classic: {
    // A radius of 99px is more than half of the 62px box, which makes the picture a circle.
    draw: () => `<div style="background:var(--secondary);color:var(--onSecondary);padding:38px 18px 26px;text-align:center">
      <div style="width:62px;height:62px;margin:0 auto 12px;border-radius:99px;overflow:hidden">${SALAD.picture}</div>
      <h1 style="font-size:25px">${NAME}</h1><p style="opacity:.75;margin-top:5px">Cocina de mercado, todos los días</p></div>
      <div class="pad" style="padding-top:18px"><h2 style="font-size:17px;margin-bottom:4px;text-align:center;color:var(--accent)">Platos</h2>
      ${all((dish) => `<div class="row" style="padding:15px 0;border-bottom:1px solid var(--border)">${photo(dish, 'width:82px;height:82px')}<div class="grow"><b>${dish.name}</b><p class="muted">${dish.note}</p><p class="price" style="margin-top:4px">${dish.price}</p></div><span class="add">+</span></div>`)}</div>`,
  },
  market: {
    // The preset decides here whether the notes are drawn. A name has a minimum height of 30px,
    // which is two lines of 13px at a line height of 1.15, so prices in neighbouring cards stay
    // level whether a name takes one line or two.
    draw: ({
      display,
    }) => `<div class="pad" style="padding-top:24px"><div class="row"><h1 class="grow" style="font-size:22px">${NAME}</h1><span class="pill on">3 · $18.300</span></div>
      <div class="card" style="padding:13px 16px;margin:16px 0;color:var(--muted)">Buscar en la tienda…</div>
      <div class="row" style="gap:8px;margin-bottom:16px">${categories('pill')}</div>
      <div class="grid">${all((dish) => `<div class="card">${photo(dish, 'height:118px;border-radius:0')}<div style="padding:11px"><b style="display:block;font-size:13px;min-height:30px">${dish.name}</b>${display.showDescriptions ? `<p class="muted" style="white-space:nowrap;overflow:hidden;text-overflow:ellipsis">${dish.note}</p>` : ''}<div class="row" style="margin-top:7px"><span class="price grow">${dish.price}</span><span class="add">+</span></div></div></div>`)}</div></div>`,
  },
  garden: {
    // Each category borrows the picture of the dish one place further on, from the soup for
    // Entradas to the cake for Bebidas. The negative margin pulls each card 34px up over its
    // photo, and position:relative keeps it painted on top. The bounds 0 and 4 take the first four
    // dishes.
    draw: () => `<div class="pad" style="padding-top:26px"><h1 style="font-size:27px">${NAME}</h1><p class="muted">Fresco, de temporada</p>
      <div class="row" style="justify-content:space-between;margin:20px 0">${CATEGORIES.map((text, at) => `<div style="text-align:center;font-weight:600;font-size:12px"><div style="width:74px;height:74px;border-radius:99px;overflow:hidden;margin-bottom:7px;border:3px solid ${at === 1 ? 'var(--accent)' : 'var(--border)'}">${DISHES[at + 1]?.picture}</div>${text}</div>`).join('')}</div>
      ${all((dish) => `<div style="margin-bottom:18px">${photo(dish, 'height:170px')}<div class="card row" style="margin:-34px 14px 0;padding:14px 16px;position:relative;box-shadow:0 8px 20px #0001"><div class="grow"><b style="font-size:16px">${dish.name}</b><p class="muted">${dish.note}</p></div><span class="pill on">${dish.price}</span></div></div>`, 0, 4)}</div>`,
  },
  bistro: {
    css: `h1,h2,b{font-family:${SERIF};font-weight:700}`,
    // The empty growing span between name and price draws the dotted leader: it takes whatever
    // width the two leave, and baseline alignment sets it level with the text.
    draw: () => `<div class="pad" style="padding-top:34px"><div style="border-bottom:3px double var(--primary);padding-bottom:18px"><p class="muted" style="letter-spacing:3px">LA CARTA</p><h1 style="font-size:45px;color:var(--primary)">${NAME}</h1></div>
      <div style="display:flex;gap:18px;padding-top:22px"><div style="width:74px;font-size:12px;line-height:3;color:var(--muted);border-right:1px solid var(--border)">${CATEGORIES.map((text, at) => `<div style="${at === 1 ? 'color:var(--primary);font-weight:800' : ''}">${text}</div>`).join('')}</div>
      <div class="grow"><h2 style="font-size:25px;font-style:italic;margin-bottom:14px">Platos</h2>${photo(FISH, 'height:250px;margin-bottom:26px')}
      ${all((dish) => `<div style="margin-bottom:30px"><div class="row" style="gap:6px;align-items:baseline"><b style="font-size:16px">${dish.name}</b><span class="grow" style="border-bottom:1px dotted var(--muted)"></span><span class="price" style="font-size:13px">${dish.price}</span></div><p class="muted">${dish.note}</p></div>`)}</div></div></div>`,
  },
  brasa: {
    // Dishes 0 and 3 are two rows tall, so six dishes fill eight cells: four full rows of two
    // columns, with both tall ones on the left. Another number of dishes, or other tall ones, can
    // leave holes in the grid.
    draw: () => `<div style="position:relative;height:340px">${photo(FISH, 'height:100%;border-radius:0')}<div style="position:absolute;inset:0;background:linear-gradient(#0003,var(--background))"></div>
      <div style="position:absolute;left:18px;bottom:14px"><p style="color:var(--accent);font-weight:800;letter-spacing:2px;font-size:12px">FUEGO LENTO</p><h1 style="font-size:58px;text-transform:uppercase;line-height:.92">Casa<br>Lenga</h1></div></div>
      <div class="pad"><div class="row" style="gap:18px;margin:14px 0 18px;font-weight:800">${CATEGORIES.map((text, at) => `<span style="${at === 1 ? 'color:var(--accent);border-bottom:3px solid var(--accent)' : 'opacity:.6'}">${text}</span>`).join('')}</div>
      <div style="display:grid;grid-template-columns:1fr 1fr;grid-auto-rows:118px;gap:8px">${all((dish, at) => `<div style="position:relative;${at === 0 || at === 3 ? 'grid-row:span 2' : ''}">${photo(dish, 'height:100%')}<div style="position:absolute;inset:0;background:linear-gradient(#0000 35%,#000d);border-radius:var(--radius)"></div><div style="position:absolute;left:10px;right:10px;bottom:9px"><b>${dish.name}</b><p class="price" style="color:var(--accent)">${dish.price}</p></div></div>`)}</div></div>`,
  },
  cantina: {
    // The shared grid class has two columns, so the four categories stand two by two. Index 1 is
    // marked as the chosen one, matching the default of categories().
    draw: () => `<div style="background:var(--primary);color:var(--onPrimary);padding:30px 18px 20px"><div class="row"><h1 class="grow" style="font-size:31px">${NAME}</h1><span class="pill" style="background:var(--secondary);color:var(--onSecondary);border:0">Abierto</span></div>
      <div class="grid" style="gap:8px;margin-top:18px">${CATEGORIES.map((text, at) => `<div style="padding:15px;border:2px dashed ${at === 1 ? 'var(--secondary)' : '#fff5'};border-radius:var(--radius);font-weight:800;${at === 1 ? 'color:var(--secondary)' : ''}">${text}</div>`).join('')}</div></div>
      <div class="pad" style="padding-top:18px"><h2 style="font-size:20px;color:var(--accent);margin-bottom:12px">Platos de hoy</h2>
      ${all((dish) => `<div class="card row" style="margin-bottom:10px;padding:9px">${photo(dish, 'width:66px;height:66px')}<div class="grow"><b>${dish.name}</b><p class="muted">${dish.note}</p></div><span style="background:var(--secondary);color:var(--onSecondary);padding:8px 9px;border-radius:var(--radius);font-weight:800">${dish.price}</span></div>`)}</div>`,
  },
  atelier: {
    css: `h1,h2,b{font-family:${SERIF};font-weight:700}`,
    // The text and the photo take 52% and 48%. A photo doesn't shrink, so the shares must not
    // exceed 100 together; the padding is already inside the 52% because of border-box. Below, the
    // dishes are listed by hand to put the sweet ones first, as the heading announces.
    draw: () => `<div style="display:flex;height:270px;background:var(--secondary);color:var(--onSecondary)"><div style="width:52%;padding:34px 12px 0 18px"><p style="font-size:11px;letter-spacing:2px">HECHO HOY</p><h1 style="font-size:38px;margin:12px 0">Casa Lenga</h1><p style="font-size:13px">Masas, tortas y café de especialidad.</p><span class="pill on" style="display:inline-block;margin-top:16px">Ver la vitrina</span></div>${photo(CAKE, 'width:48%;border-radius:99px 0 0 0')}</div>
      <div class="pad" style="padding-top:24px"><div class="row" style="margin-bottom:16px"><h2 class="grow" style="font-size:26px">La vitrina</h2><span class="muted">Postres · Bebidas</span></div>
      <div class="grid" style="gap:18px 14px">${[CAKE, FRUIT, SOUP, SALAD, PASTA, FISH].map((dish) => `<div>${photo(dish, 'height:205px')}<b style="display:block;font-size:17px;margin-top:10px">${dish.name}</b><p class="muted">${dish.note}</p><p class="price" style="color:var(--accent);margin-top:4px">${dish.price}</p></div>`).join('')}</div></div>`,
  },
  nori: {
    css: `body{font-family:${MONO}}`,
    // The number is a literal 0 before the position, giving 01 to 06, and would read 010 at a
    // tenth dish. The range in the header is fixed text and has to follow the number of dishes.
    draw: () => `<div style="padding:24px 18px 16px;border-bottom:1px solid var(--text);display:flex;gap:14px;align-items:flex-end"><div style="width:58px;height:58px;border-radius:99px;background:var(--primary)"></div><h1 class="grow" style="font-size:32px;letter-spacing:-2px">CASA<br>LENGA</h1><span class="muted">01 — 06</span></div>
      <div style="display:flex;border-bottom:1px solid var(--text)">${CATEGORIES.map((text, at) => `<span style="flex:1;padding:13px 4px;text-align:center;font-size:11px;border-right:1px solid var(--text);${at === 1 ? 'background:var(--primary);color:var(--onPrimary)' : ''}">${text}</span>`).join('')}</div>
      <div style="display:grid;grid-template-columns:1fr 1fr">${all((dish, at) => `<div style="border-right:1px solid var(--text);border-bottom:1px solid var(--text);padding:12px"><p style="color:var(--primary);font-size:11px;margin-bottom:7px">0${at + 1}</p>${photo(dish, 'height:150px')}<b style="display:block;font-size:13px;margin:10px 0 4px;min-height:30px">${dish.name}</b><span class="price" style="font-size:13px">${dish.price}</span></div>`)}</div>`,
  },
  trattoria: {
    css: `h1,h2,b{font-family:${SERIF};font-weight:700}`,
    // The stripes are a background of the outer box, 14px of each colour, and the inner panel
    // covers all but the 14px of padding, which leaves a striped frame. Both heights of 100% rest
    // on the fixed height of the body.
    draw: () => `<div style="height:100%;padding:14px;background:repeating-linear-gradient(90deg,var(--primary) 0 14px,var(--surface) 14px 28px)"><div style="height:100%;background:var(--background);border-radius:var(--radius);padding:28px 18px;text-align:center;overflow:hidden">
      <p style="color:var(--accent);font-weight:800;letter-spacing:3px;font-size:11px">DESDE EL HORNO</p><h1 style="font-size:42px;color:var(--primary);margin:6px 0 16px">${NAME}</h1>${photo(PASTA, 'height:330px')}
      <div style="display:flex;gap:14px;margin:24px 0 14px;align-items:center"><span class="grow" style="border-top:1px solid var(--border)"></span><h2 style="font-style:italic;font-size:24px">Nuestra mesa</h2><span class="grow" style="border-top:1px solid var(--border)"></span></div>
      <div class="grid" style="gap:24px 16px">${all((dish) => `<div><b style="font-size:17px">${dish.name}</b><p class="muted" style="margin:4px 0">${dish.note}</p><span class="price" style="color:var(--accent)">${dish.price}</span></div>`)}</div></div></div>`,
  },
  pulse: {
    // The remainder of at by 3 is 0 for the first and the last of the four cards, so these get the
    // secondary colour and the middle two the surface colour: a chequered pattern in two columns.
    // The pasta is left out of the cards because it already fills the banner.
    draw: () => `<div class="pad" style="padding-top:24px"><div class="row"><b class="grow">${NAME}</b><span class="pill on">Mi pedido · 2</span></div>
      <h1 style="font-size:64px;letter-spacing:-4px;line-height:.88;margin:24px 0 18px">Hambre<br>de algo<br><span style="background:var(--secondary);color:var(--onSecondary);padding:0 8px;border-radius:14px">bueno.</span></h1>
      <div class="row" style="gap:8px;margin-bottom:16px">${categories('pill')}</div>
      <div style="background:var(--primary);color:var(--onPrimary);border-radius:var(--radius);display:flex;overflow:hidden;height:172px;margin-bottom:12px"><div style="flex:1;padding:20px"><b style="font-size:21px">${PASTA.name}</b><p style="margin:8px 0;opacity:.75;font-size:12px">${PASTA.note}</p><span class="pill" style="background:var(--secondary);color:var(--onSecondary);border:0">${PASTA.price}</span></div>${photo(PASTA, 'width:165px')}</div>
      <div class="grid">${[FRUIT, SALAD, SOUP, CAKE].map((dish, at) => `<div style="background:${at % 3 ? 'var(--surface)' : 'var(--secondary)'};color:${at % 3 ? 'var(--text)' : 'var(--onSecondary)'};border-radius:var(--radius);padding:12px">${photo(dish, 'height:125px;border-radius:20px')}<b style="display:block;margin:11px 2px 4px">${dish.name}</b><span class="price" style="margin:2px">${dish.price}</span></div>`).join('')}</div></div>`,
  },
  aura: {
    css: `h1,h2,b{font-family:${SERIF};font-weight:400}.glass{background:#ffffff1f;border:1px solid #ffffff38;backdrop-filter:blur(16px);border-radius:var(--radius)}`,
    // Photo and gradient are taken out of the flow and pinned to the page, so the content needs
    // position:relative to be painted above them. The gradient reaches the plain background at 64%
    // of the height, where the photo has to have faded out. The bounds 1 and 6 skip the salad.
    draw: () => `<div style="position:absolute;inset:0 0 auto;height:600px;opacity:.85">${photo(FRUIT, 'height:100%;border-radius:0')}</div><div style="position:absolute;inset:0;background:linear-gradient(#0005,var(--background) 64%)"></div>
      <div class="pad" style="position:relative;padding-top:24px"><div class="glass row" style="padding:14px 18px;justify-content:space-between;font-size:12px">${CATEGORIES.map((text) => `<span>${text}</span>`).join('')}</div>
      <p style="margin-top:150px;letter-spacing:4px;font-size:11px;color:var(--accent)">MENÚ DE ESTACIÓN</p><h1 style="font-size:60px;line-height:1;margin:8px 0 14px">Casa Lenga</h1><p style="color:var(--muted);margin-bottom:26px;max-width:280px">Seis tiempos con productos del bosque y del mar.</p>
      ${all((dish) => `<div class="glass row" style="padding:12px;margin-bottom:12px">${photo(dish, 'width:84px;height:84px;border-radius:16px')}<div class="grow"><b style="font-size:19px">${dish.name}</b><p class="muted">${dish.note}</p><p style="color:var(--primary);margin-top:5px">${dish.price}</p></div></div>`, 1, 6)}</div>`,
  },
};

/** The page of a sample restaurant in this design. */
export function drawStore(preset: StorefrontPreset): string {
  // A look without css adds an empty string, not the word "undefined", to the style sheet.
  const { css = '', draw } = LOOKS[preset.templateId];
  // Each token turns into a custom property of the same name: an entry primary with the value
  // #123456 gives --primary:#123456, which var(--primary) then finds.
  const tokens = Object.entries(resolveThemeTokens(presetThemeInput(preset)))
    .map(([name, value]) => `--${name}:${value}`)
    .join(';');
  // The order inside the style matters: the css of the look comes last, so its heading weight of
  // 700 wins over the 800 of the shared rules, and its body font over the shared one.
  return `<!doctype html><html lang="es"><style>${INTER}:root{${tokens}}${BASE}${css}</style><body>${draw(preset)}</body></html>`;
}
