import { AppPlaceholder } from '@/ui';

export default function LoyaltyIndexRoute() {
  return <AppPlaceholder title="Fidelización" emoji="💗" />;
}
