/*
 * Lists the links to the inventory sections that the user may open, or says that there are none.
 */
import Lock from 'lucide-react-native/icons/lock';
import { LinkGroups } from '@/shell/pages/LinkGroups';
import { StateView } from '@/ui';
import { useInventorySections } from './useInventorySections';

type InventorySectionsProps = {
  /**
   * True when the page shows no stock above the links.
   */
  isAlone: boolean;
  /** Tells of what stands above them. */
  below: unknown;
};

/** The way to everything else in the inventory. */
export function InventorySections({ isAlone, below }: InventorySectionsProps) {
  const groups = useInventorySections();
  // With the stock shown above, an empty list needs no message, so both conditions must hold.
  if (groups.length === 0 && isAlone) {
    return (
      <StateView
        empty
        emptyLabel="Tu rol no tiene acceso a ninguna sección de Inventario."
        emptyIcon={Lock}
      />
    );
  }
  return <LinkGroups groups={groups} accessibilityHint="Abre la sección" below={below} />;
}
