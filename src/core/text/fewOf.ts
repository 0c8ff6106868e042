const NAMED = 3;

/** "Cazuela, Charquicán, Pastel de choclo y 5 más": all of them would leave no room for the rest. */
export function fewOf(names: readonly string[]) {
  const more = names.length - NAMED;
  return more > 1 ? `${names.slice(0, NAMED).join(', ')} y ${more} más` : names.join(', ');
}
