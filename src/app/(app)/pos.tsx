import { AppPlaceholder } from '@/ui';

export default function PosRoute() {
  return <AppPlaceholder title="Terminal" emoji="⚡" />;
}
