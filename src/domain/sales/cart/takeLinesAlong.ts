import { useActiveOrderStore } from './activeOrderStore';

/** `change` gives the cart another account, which starts it anew. What was picked goes there, with its approved prices. */
export function takeLinesAlong(change: () => void) {
  const { items, filledBy, overridePriceApprovalToken } = useActiveOrderStore.getState();
  change();
  useActiveOrderStore.setState({ items, filledBy, overridePriceApprovalToken });
}
