import { colors } from '@/ui/tokens';

/** Nothing for 0, which keeps the colour that it has. */
export function signColor(amount: number): string | undefined {
  if (amount > 0) return colors.success;
  return amount < 0 ? colors.danger : undefined;
}
