import { useLocalSearchParams } from 'expo-router';
import { InvitePage } from '@/features/account/invitations/InvitePage';

export default function InviteRoute() {
  return <InvitePage {...useLocalSearchParams()} />;
}
