/** In whatever spelling, also as a printer without accents has it. */
const ALLERGY = /al[eé]rgi|cel[ií]ac|intoleran/i;

/** Whether only the beginning of a note shows. What somebody can't eat is never left out. */
export const isNoteTooLong = (note: string, longest: number) =>
  note.length > longest && !ALLERGY.test(note);
