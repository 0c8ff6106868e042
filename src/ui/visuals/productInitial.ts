/**
 * Takes the first whole character after any blanks, or "?" without one.
 */
export function productInitial(name: string) {
  const [first] = name.trim();
  return first ? first.toUpperCase() : '?';
}
