import Bell from 'lucide-react-native/icons/bell';
import { colors } from '@/ui/tokens';
import { HeaderButton } from './HeaderButton';
import { useHeaderAlerts } from './headerAlerts';

export function SubAppHeaderBell() {
  const { button, openSheet } = useHeaderAlerts();
  return (
    button ?? (
      <HeaderButton
        icon={Bell}
        label="Avisos"
        size={20}
        color={colors.textMuted}
        onPress={openSheet}
      />
    )
  );
}
