import { AppPlaceholder } from '@/ui';

export default function PosCashMovementsRoute() {
  return <AppPlaceholder title="Movimientos de Caja" emoji="⚡" />;
}
