/*
 * Draws a branch as a row that tells by colour, badge and spoken label whether it is open.
 */
import Store from 'lucide-react-native/icons/store';
import { Badge, IconRow } from '@/ui';
import { colors } from '@/ui/tokens';

type BranchRowProps = {
  name: string;
  subtitle: string;
  isOpen: boolean;
  /**
   * Only dims the row. It is independent of isOpen, so an inactive branch can still carry the
   * badge "Abierta".
   */
  isActive: boolean;
  /** Missing for people who may not edit. */
  onPress?: () => void;
};

export function BranchRow({ name, subtitle, isOpen, isActive, onPress }: BranchRowProps) {
  // Shared by the icon and the badge, so the two can't disagree.
  const tone = isOpen ? colors.success : colors.textFaint;
  return (
    <IconRow
      icon={Store}
      tone={tone}
      title={name}
      titleLines={3}
      subtitle={subtitle}
      dimmed={!isActive}
      accessibilityLabel={`${name}, ${isOpen ? 'abierta' : 'cerrada'}`}
      trailing={<Badge label={isOpen ? 'Abierta' : 'Cerrada'} color={tone} />}
      onPress={onPress}
    />
  );
}
