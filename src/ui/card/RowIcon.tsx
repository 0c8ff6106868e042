/*
 * Draws a row's icon small and muted, as `DetailRow` uses it.
 */
import type { Icon } from '../icon';
import { colors } from '../tokens';

export function RowIcon({ icon: Glyph }: { icon: Icon }) {
  return <Glyph size={18} color={colors.textMuted} strokeWidth={2} />;
}
