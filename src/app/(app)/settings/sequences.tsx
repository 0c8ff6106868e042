import { AppPlaceholder } from '@/ui';

export default function SequencesRoute() {
  return <AppPlaceholder title="Numeración de documentos" emoji="⚙️" />;
}
