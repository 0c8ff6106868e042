import { AppPlaceholder } from '@/ui';

export default function AccountRoute() {
  return <AppPlaceholder title="Mi cuenta" emoji="👤" />;
}
