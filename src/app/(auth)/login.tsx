import { useLocalSearchParams } from 'expo-router';
import { LoginPage } from '@/features/account/login/LoginPage';

export default function LoginRoute() {
  return <LoginPage {...useLocalSearchParams()} />;
}
