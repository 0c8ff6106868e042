import { AppPlaceholder } from '@/ui';

export default function SignUpPage() {
  return <AppPlaceholder title="Crear cuenta" emoji="✨" />;
}
