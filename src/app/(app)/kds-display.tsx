import { AppPlaceholder } from '@/ui';

export default function KdsDisplayRoute() {
  return <AppPlaceholder title="Pantalla de retiro" emoji="📺" />;
}
