import { AppPlaceholder } from '@/ui';

export default function PosQrPointsRoute() {
  return <AppPlaceholder title="Puntos QR" emoji="⚡" />;
}
