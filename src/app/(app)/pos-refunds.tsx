import { AppPlaceholder } from '@/ui';

export default function PosRefundsRoute() {
  return <AppPlaceholder title="Devoluciones" emoji="⚡" />;
}
