import { AppPlaceholder } from '@/ui';

export default function JoinWithCodePage() {
  return <AppPlaceholder title="Unirse con código" emoji="🔢" />;
}
