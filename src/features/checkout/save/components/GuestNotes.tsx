import { PartyNotesAtTable } from '@/domain/room/reservations/PartyNotes';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';

/** The cart has told nothing of guests whose table is only chosen while it is saved. */
export function GuestNotes() {
  const tableId = useActiveOrderStore((cart) => cart.place.tableId);
  return tableId ? <PartyNotesAtTable tableId={tableId} orderName={null} /> : null;
}
