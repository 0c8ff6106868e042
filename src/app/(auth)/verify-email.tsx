import { AppPlaceholder } from '@/ui';

export default function VerifyEmailPage() {
  return <AppPlaceholder title="Verificar correo" emoji="✉️" />;
}
