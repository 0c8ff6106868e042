import { useLocalSearchParams } from 'expo-router';
import { JoinWithCodePage } from '@/features/account/invitations/JoinWithCodePage';

export default function JoinWithCodeRoute() {
  return <JoinWithCodePage {...useLocalSearchParams()} />;
}
