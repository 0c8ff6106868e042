/*
 * Opens the bundle editor for the id in the path.
 */
import { BundleEditorPage } from '@/features/products/combo/BundleEditorPage';
import { useTextParams } from '@/shell/useTextParams';

export default function BundleEditorRoute() {
  const { id = '' } = useTextParams('id');
  // Keyed by id, so another product remounts the editor.
  return <BundleEditorPage key={id} id={id} />;
}
