import { AppPlaceholder } from '@/ui';

export default function ExportReportsRoute() {
  return <AppPlaceholder title="Exportar Datos" emoji="📈" />;
}
