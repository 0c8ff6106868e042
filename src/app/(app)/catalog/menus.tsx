import { AppPlaceholder } from '@/ui';

export default function MenusListPage() {
  return <AppPlaceholder title="Menús" emoji="📖" />;
}
