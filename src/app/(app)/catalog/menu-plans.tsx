import { AppPlaceholder } from '@/ui';

export default function MenuPlansRoute() {
  return <AppPlaceholder title="Plan de Menú" emoji="📖" />;
}
