import { useLocalSearchParams } from 'expo-router';
import { SignUpPage } from '@/features/account/sign-up/SignUpPage';

export default function SignUpRoute() {
  return <SignUpPage {...useLocalSearchParams()} />;
}
