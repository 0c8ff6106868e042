import Maximize from 'lucide-react-native/icons/maximize';
import Minimize from 'lucide-react-native/icons/minimize';
import { setImmersive, useImmersive } from '@/shell/immersiveMode';
import { HeaderAction } from '@/ui';

/** Gives the tickets the whole screen, on a tablet that only the kitchen uses. */
export function ImmersiveToggle() {
  const isOn = useImmersive(({ enabled }) => enabled);
  return (
    <HeaderAction
      icon={isOn ? Minimize : Maximize}
      label={isOn ? 'Salir de pantalla completa' : 'Pantalla completa'}
      isOn={isOn}
      onPress={() => setImmersive(!isOn)}
    />
  );
}
