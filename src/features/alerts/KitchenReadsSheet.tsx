import { router } from 'expo-router';
import Monitor from 'lucide-react-native/icons/monitor';
import Printer from 'lucide-react-native/icons/printer';
import { NavCard, PosBottomSheet } from '@/ui';

/** A screen ends the alert, also where cooks read paper and still get none. So people say first what they read. */
export function KitchenReadsSheet({ onClose }: { onClose: () => void }) {
  const open = (page: '/settings/printers' | '/kds-screens') => () => {
    onClose();
    router.push(page);
  };
  return (
    <PosBottomSheet visible onClose={onClose} title="¿Cómo lee la cocina los pedidos?">
      <NavCard
        icon={Printer}
        title="En papel"
        description="Impresoras"
        onPress={open('/settings/printers')}
      />
      <NavCard
        icon={Monitor}
        title="En una pantalla"
        description="Configurar pantallas"
        onPress={open('/kds-screens')}
      />
    </PosBottomSheet>
  );
}
