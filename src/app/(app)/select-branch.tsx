import { AppPlaceholder } from '@/ui';

export default function SelectBranch() {
  return <AppPlaceholder title="Elegir sucursal" emoji="📍" />;
}
