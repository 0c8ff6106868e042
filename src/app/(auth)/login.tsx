import { AppPlaceholder } from '@/ui';

export default function LoginPage() {
  return <AppPlaceholder title="Iniciar sesión" emoji="🔑" />;
}
