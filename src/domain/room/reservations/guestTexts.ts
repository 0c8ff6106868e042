export type GuestTexts = { customerName?: string; customerPhone?: string; notes?: string };

/** How much the service keeps of each. */
const LIMITS = [
  ['customerName', 160, 'El nombre admite hasta 160 caracteres.'],
  [
    'customerPhone',
    40,
    'El teléfono admite hasta 40 caracteres: dejá uno acá, y el otro en las notas.',
  ],
  ['notes', 500, 'Las notas admiten hasta 500 caracteres.'],
] as const;

/** What is wrong with them, each for its own field. */
export const guestTextProblems = (texts: GuestTexts): GuestTexts =>
  Object.fromEntries(
    LIMITS.filter(([name, longest]) => (texts[name] ?? '').trim().length > longest).map(
      ([name, _longest, problem]) => [name, problem],
    ),
  );
