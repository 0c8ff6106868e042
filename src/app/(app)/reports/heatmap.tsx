import { AppPlaceholder } from '@/ui';

export default function HeatmapReportRoute() {
  return <AppPlaceholder title="Heatmap hora×día" emoji="📈" />;
}
