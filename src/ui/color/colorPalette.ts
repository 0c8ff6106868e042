/**
 * Colours with their Spanish names. The codes are in capitals, the form normalizeHex returns, so
 * the two can be compared as plain text.
 */
export const COLOR_PALETTE = [
  { hex: '#EF4444', name: 'Rojo' },
  { hex: '#F97316', name: 'Naranja' },
  { hex: '#F59E0B', name: 'Ámbar' },
  { hex: '#22C55E', name: 'Verde' },
  { hex: '#10B981', name: 'Esmeralda' },
  { hex: '#06B6D4', name: 'Cian' },
  { hex: '#3B82F6', name: 'Azul' },
  { hex: '#6366F1', name: 'Índigo' },
  { hex: '#A855F7', name: 'Violeta' },
  { hex: '#EC4899', name: 'Rosa' },
  { hex: '#0F172A', name: 'Casi negro' },
  { hex: '#FFFFFF', name: 'Blanco' },
] as const;
