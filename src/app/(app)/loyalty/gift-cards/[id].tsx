import { AppPlaceholder } from '@/ui';

export default function GiftCardDetailRoute() {
  return <AppPlaceholder title="Tarjeta de regalo" emoji="🎁" />;
}
