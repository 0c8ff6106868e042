import { foldToAscii } from '../escpos/foldToAscii';

/** Dishes and what is in them. */
const WORDS: Readonly<Record<string, string>> = {
  '🥜': 'maní',
  '🌰': 'nueces',
  '🥛': 'leche',
  '🧀': 'queso',
  '🧈': 'mantequilla',
  '🥚': 'huevo',
  '🍳': 'huevo',
  '🌾': 'trigo',
  '🍞': 'pan',
  '🐟': 'pescado',
  '🍤': 'camarón',
  '🦐': 'camarón',
  '🦀': 'jaiba',
  '🦪': 'ostras',
  '🥩': 'carne',
  '🥓': 'tocino',
  '🍗': 'pollo',
  '🍅': 'tomate',
  '🧅': 'cebolla',
  '🧄': 'ajo',
  '🥑': 'palta',
  '🍄': 'champiñones',
  '🌽': 'choclo',
  '🍓': 'frutilla',
  '🍫': 'chocolate',
  '🍯': 'miel',
  '🧂': 'sal',
  '🧊': 'hielo',
  '🌶': 'picante',
  '🔥': 'picante',
  '🌱': 'vegano',
  '🎂': 'cumpleaños',
};

const PICTURE = '[\u2600-\u27bf\u{1f300}-\u{1f3fa}\u{1f400}-\u{1faff}]';

/** Without the colours of skins. Those that are joined to one, as a cook with a pan, say nothing of the pan's egg. */
const PICTURES = new RegExp(
  `${PICTURE}(?:[\\ufe0f\\u{1f3fb}-\\u{1f3ff}]*\\u200d[\\u2640\\u2642]?${PICTURE}?)*`,
  'gu',
);

/** Faces, hands and hearts say nothing that a cook has to know, and crosses have their own spelling. */
const SAYS_NOTHING =
  /[\u2705\u2728\u274c\u2764\u{1f389}\u{1f446}-\u{1f450}\u{1f493}-\u{1f49f}\u{1f600}-\u{1f64f}\u{1f6ab}\u{1f90c}-\u{1f92f}\u{1f970}-\u{1f97a}]/u;

/** No printer has them: without its last sign, "Alergia 🥜" would warn of nothing. */
export const picturesInWords = (text: string) =>
  text.replace(PICTURES, (picture) =>
    SAYS_NOTHING.test(picture) ? picture : ` ${WORDS[picture] ?? '?'} `,
  );

/** Names have a variant, a weight or a label beside them, and each of these has to say something. */
const PARTS = /[^():·]+/g;
/** By itself it names nothing. */
const COUNT_AND_SIN = /^\s*(?:\d+x\s+)?(?:sin\s+)?/i;

/**
 * The name of a dish, or of what is chosen for it. Most pictures there only adorn what it says, and others tell two
 * dishes apart.
 */
export function nameInWords(name: string): string {
  const said = new Set((foldToAscii(name).match(/\w+/g) ?? []).map(stemOf));
  const unlessSaid = (picture: string) => {
    if (SAYS_NOTHING.test(picture)) return picture;
    const word = WORDS[picture] ?? '';
    const stem = stemOf(foldToAscii(word));
    if (said.has(stem)) return ' ';
    said.add(stem);
    return ` ${word} `;
  };
  return name.replace(PARTS, (part) => {
    if (part.search(PICTURES) < 0) return part;
    const words = part.replace(PICTURES, unlessSaid);
    const isNamed = foldToAscii(`${words} `).replace(COUNT_AND_SIN, '').trim() !== '';
    const shown = isNamed
      ? words
      : part.replace(PICTURES, (picture) => ` ${WORDS[picture] ?? '?'} `);
    const [before = '', after = ''] = [/^\s/, /\s$/].map((edge) => (edge.test(part) ? ' ' : ''));
    return before + shown.replaceAll('\ufe0f', '').replace(/\s+/g, ' ').trim() + after;
  });
}

/** "Tomates", "vegana" and "nuez" say what "tomate", "vegano" and "nueces" do. */
function stemOf(word: string): string {
  const stem = word
    .toLowerCase()
    .replace(/s$/, '')
    .replace(/[aeo]$/, '')
    .replace(/z$/, 'c');
  return /^veg(etarian|etal|gi)/.test(stem) ? 'vegan' : stem;
}
