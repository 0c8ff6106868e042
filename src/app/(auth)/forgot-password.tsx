import { AppPlaceholder } from '@/ui';

export default function ForgotPasswordPage() {
  return <AppPlaceholder title="Recuperar contraseña" emoji="🔒" />;
}
