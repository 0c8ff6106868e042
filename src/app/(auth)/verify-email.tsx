import { useLocalSearchParams } from 'expo-router';
import { VerifyEmailPage } from '@/features/account/verify-email/VerifyEmailPage';

export default function VerifyEmailRoute() {
  return <VerifyEmailPage {...useLocalSearchParams()} />;
}
