import { AppPlaceholder } from '@/ui';

export default function BusinessesPage() {
  return <AppPlaceholder title="Tus negocios" emoji="🏪" />;
}
