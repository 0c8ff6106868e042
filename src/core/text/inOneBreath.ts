/** "Cazuela, Charquicán y Pastel de choclo": all of them, for a sentence. */
export const inOneBreath = (names: readonly string[]) =>
  names.length > 1 ? `${names.slice(0, -1).join(', ')} y ${names.at(-1)}` : names.join('');
