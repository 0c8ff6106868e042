/*
 * Leads back to the login, replacing the present screen so that going back doesn't return to it.
 */
import { router } from 'expo-router';
import ArrowLeft from 'lucide-react-native/icons/arrow-left';
import { AuthLink } from './AuthLink';

export const BackToLoginLink = () => (
  <AuthLink
    label="Volver al inicio de sesión"
    icon={ArrowLeft}
    muted
    onPress={() => router.replace('/(auth)/login')}
  />
);
