import { AppPlaceholder } from '@/ui';

export default function InsightsRoute() {
  return <AppPlaceholder title="Hallazgos" emoji="📈" />;
}
