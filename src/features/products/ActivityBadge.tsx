/*
 * Turns an isActive flag into a badge with matching label and colour.
 */
import { Badge } from '@/ui';
import { colors } from '@/ui/tokens';

export const ActivityBadge = ({ isActive }: { isActive: boolean }) => (
  <Badge
    label={isActive ? 'Activo' : 'Inactivo'}
    color={isActive ? colors.success : colors.textFaint}
  />
);
