/*
 * Draws a progress bar and gives screen readers the true numbers, even where the drawn width is
 * adjusted.
 */
import { View } from 'react-native';
import { colors } from '@/ui/tokens';

type CoverageBarProps = { active: number; total: number; color: string; height?: number };

/** How much of what there is a role may do. */
export function CoverageBar({ active, total, color, height = 6 }: CoverageBarProps) {
  const shape = { height, borderRadius: height / 2 };
  return (
    <View
      accessible
      role="progressbar"
      aria-label="Permisos activos"
      aria-valuemin={0}
      aria-valuemax={total}
      aria-valuenow={active}
      style={[shape, { overflow: 'hidden', backgroundColor: colors.border }]}
    >
      <View style={[shape, { width: `${coverage(active, total)}%`, backgroundColor: color }]} />
    </View>
  );
}

/** A single permission must show, too. */
const LEAST_PERCENT = 3;

/**
 * Returns a percentage, 0 for nothing active or an empty total. With 1 of 200 the 0.5 is raised to
 * 3; an active count above the total is capped at 100.
 */
function coverage(active: number, total: number) {
  if (active <= 0 || total <= 0) return 0;
  return Math.max(LEAST_PERCENT, Math.min(1, active / total) * 100);
}
