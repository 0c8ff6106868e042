/*
 * Keeps the queue of guests waiting for a table, one per branch. An entry starts as WAITING, may
 * become NOTIFIED, and ends as SEATED or CANCELLED. The first two count as being in the queue, and
 * their positions run from 1 without gaps: adding puts an entry at the end, and leaveQueue closes
 * the gap when one leaves.
 */
import { z } from 'zod';
import { branchOf, need } from '../engine/access';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { found, Refusal } from '../engine/refusal';
import type { Flow, Request, Service } from '../engine/service';
import type { WaitlistEntry } from '../records/reservations';
import { put, rowsOf } from '../state';
import { refuse, settingsOf, takesReservations } from './reservationBook';

/**
 * Trimmed before the length is checked, so a name of spaces only is refused.
 */
const text = z.string().trim().min(1);
const addition = z.strictObject({
  locationId: z.string(),
  customerName: text.max(160),
  partySize: z.int().min(1).max(50),
  customerPhone: text.max(40).optional(),
  notes: text.max(500).optional(),
});

/**
 * Somebody who has been told still holds their place until they are seated or cancelled.
 */
const isWaiting = ({ status }: WaitlistEntry) => status === 'WAITING' || status === 'NOTIFIED';

const view = ({ tenantId, locationId, ...entry }: WaitlistEntry) => entry;

const entriesAt = ({ state }: Service, c: Request, branchId: string) =>
  rowsOf(state.waitlist, c.get('caller').tenant.id).filter(
    ({ locationId }) => locationId === branchId,
  );

/** Those behind move up. */
function leaveQueue(service: Service, c: Request, entry: WaitlistEntry): void {
  for (const other of entriesAt(service, c, entry.locationId)) {
    // With positions 1, 2 and 3, the first one leaving turns the others into 1 and 2. Entries that
    // are already done keep the position they left with, as does the one leaving now.
    if (isWaiting(other) && other.position > entry.position) other.position -= 1;
  }
}

export const waitlist: Flow = (api, service) => {
  // Looks only among the entries of the caller's business, so an id from another one is not found.
  const named = (c: Request): WaitlistEntry =>
    found(
      rowsOf(service.state.waitlist, c.get('caller').tenant.id).find(
        ({ id }) => id === c.req.param('id'),
      ),
      'la persona en la fila',
    );

  api.get('/reservations/waitlist', (c) => {
    const caller = c.get('caller');
    need(caller, 'RESERVATION_VIEW');
    const { locationId = branchOf(caller), status } = c.req.query();
    // Entries that are done keep old positions, so a full list can hold the same position twice;
    // the time of joining then decides. ISO times in one format sort correctly as text.
    const entries = entriesAt(service, c, locationId)
      .filter((entry) => !status || entry.status === status)
      .sort((a, b) => a.position - b.position || a.createdAt.localeCompare(b.createdAt));
    return c.json(entries.map(view));
  });

  api.post('/reservations/waitlist', async (c) => {
    need(c.get('caller'), 'RESERVATION_VIEW');
    const body = await readBody(c, addition);
    // The branch has to take reservations at all and have the queue switched on; its settings are
    // read only if the first holds.
    const isOn =
      takesReservations(service.state, body.locationId) &&
      settingsOf(service.state, body.locationId).waitlistEnabled;
    if (!isOn) refuse(null, 'La fila de espera está desactivada en esta sucursal.');
    // Only those still in the queue count: with three of them the new entry gets position 4. This
    // fits only as long as everyone who leaves goes through leaveQueue.
    const ahead = entriesAt(service, c, body.locationId).filter(isWaiting).length;
    // The nulls stand before the body so that a phone or note sent along replaces them. Position
    // and status come after it and are set here.
    const entry: WaitlistEntry = {
      id: newId(),
      tenantId: c.get('caller').tenant.id,
      customerPhone: null,
      notes: null,
      ...body,
      position: ahead + 1,
      status: 'WAITING',
      createdAt: service.clock.iso(),
      notifiedAt: null,
    };
    return c.json(view(put(service.state.waitlist, entry)), 201);
  });

  api.post('/reservations/waitlist/:id/notify', (c) => {
    need(c.get('caller'), 'RESERVATION_EDIT');
    const entry = named(c);
    // A second notice is refused, so notifiedAt keeps the time of the first one.
    if (entry.status !== 'WAITING') refuse(null, 'Ya no está esperando que le avisen.');
    Object.assign(entry, { status: 'NOTIFIED', notifiedAt: service.clock.iso() });
    return c.json(view(entry));
  });

  api.post('/reservations/waitlist/:id/seat', (c) => {
    need(c.get('caller'), 'RESERVATION_SEAT');
    const entry = named(c);
    if (!isWaiting(entry)) refuse(null, 'Ya no está en la fila de espera.');
    // Runs only for entries still in the queue, as checked above; doing it twice for one entry
    // would move those behind up too far.
    leaveQueue(service, c, entry);
    entry.status = 'SEATED';
    return c.json(view(entry));
  });

  api.delete('/reservations/waitlist/:id', (c) => {
    need(c.get('caller'), 'RESERVATION_EDIT', 'RESERVATION_SEAT');
    const entry = named(c);
    // Being seated gets an answer of its own; an entry cancelled before is treated as gone.
    if (entry.status === 'SEATED') refuse(null, 'Ya se sentó a una mesa.');
    if (!isWaiting(entry)) throw new Refusal(404, null, 'Ya no está en la fila de espera.');
    leaveQueue(service, c, entry);
    // The entry is kept with a new status, so the list can still show it.
    entry.status = 'CANCELLED';
    return c.body(null, 204);
  });
};
