/** Of the first two words of a name. */
export function initialsOf(name: string) {
  const words = name.trim().split(/\s+/).slice(0, 2);
  const initials = words.map(([first = '']) => first).join('');
  return initials.toUpperCase() || '?';
}
