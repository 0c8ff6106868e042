import { AppPlaceholder } from '@/ui';

export default function GiftCardsRoute() {
  return <AppPlaceholder title="Tarjetas de Regalo" emoji="💗" />;
}
