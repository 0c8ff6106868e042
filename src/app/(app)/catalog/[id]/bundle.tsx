import { AppPlaceholder } from '@/ui';

export default function BundleEditorRoute() {
  return <AppPlaceholder title="Combo" emoji="📖" />;
}
