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
  '🎂': 'cumpleaños',
};

/** Without the colours of skins. */
const PICTURES = /[\u2600-\u27bf\u{1f300}-\u{1f3fa}\u{1f400}-\u{1faff}]/gu;

/** Faces, hands and hearts say nothing that a cook has to know, and crosses have their own spelling. */
const SAYS_NOTHING =
  /[\u2705\u2728\u274c\u2764\u{1f389}\u{1f446}-\u{1f450}\u{1f493}-\u{1f49f}\u{1f600}-\u{1f64f}\u{1f6ab}\u{1f90c}-\u{1f92f}\u{1f970}-\u{1f97a}]/u;

/** No printer has them: without its last sign, "Alergia 🥜" would warn of nothing. */
export const picturesInWords = (text: string) =>
  text.replace(PICTURES, (picture) =>
    SAYS_NOTHING.test(picture) ? picture : ` ${WORDS[picture] ?? '?'} `,
  );
