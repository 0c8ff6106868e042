import { AppPlaceholder } from '@/ui';

export default function HomeRoute() {
  return <AppPlaceholder title="Inicio" emoji="🏠" />;
}
