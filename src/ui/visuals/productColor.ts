const PALETTE = [
  '#F97316',
  '#EF4444',
  '#EC4899',
  '#A855F7',
  '#6366F1',
  '#3B82F6',
  '#0EA5E9',
  '#14B8A6',
  '#22C55E',
  '#EAB308',
] as const;

/** Every screen and device has to find the same colour: the sum wraps as a signed 32-bit number. */
function nameHash(name: string) {
  let hash = 0;
  for (let index = 0; index < name.length; index += 1) {
    hash = (Math.imul(hash, 31) + name.charCodeAt(index)) | 0;
  }
  return hash;
}

/** A given "#RRGGBB" colour, else the one that belongs to the name. */
export function productColor(name: string, color?: string | null) {
  if (color?.startsWith('#')) return color;
  return PALETTE[Math.abs(nameHash(name)) % PALETTE.length] ?? PALETTE[0];
}
