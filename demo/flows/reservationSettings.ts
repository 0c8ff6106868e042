/*
 * Reads and changes how the caller's branch takes reservations. The settings are kept in two
 * places: the on/off switch sits in the branch's own settings, the rest in the record that
 * settingsOf gives for that branch. The view joins both into one answer, and each PATCH route
 * merges its changes into them before it answers with that view.
 */
import { z } from 'zod';
import { branchOf, need } from '../engine/access';
import { readBody } from '../engine/body';
import { found } from '../engine/refusal';
import type { Flow, Request } from '../engine/service';
import { settingsOf } from './reservationBook';

const availability = z
  .strictObject({
    reservationsEnabled: z.boolean(),
    waitlistEnabled: z.boolean(),
    reservationLeadTimeMinutes: z.int().min(0),
    reservationSlotDurationMinutes: z.int().min(15).max(1440),
    maxReservationPartySize: z.int().min(1).max(1000),
  })
  .partial();

/**
 * Turns a number into text with two decimals: 12.5 becomes '12.50' and 0 becomes '0.00', because
 * only null skips toFixed and stays null.
 */
const amount = z
  .number()
  .min(0)
  .nullable()
  .transform((pesos) => pesos?.toFixed(2) ?? null);

const policy = z
  .strictObject({
    reservationDepositRequired: z.boolean(),
    reservationDepositAmount: amount,
    reservationNoShowFeeAmount: amount,
    reservationCancellationWindowHours: z.int().min(0),
  })
  .partial();

/** How a branch takes reservations. */
export const reservationSettings: Flow = (api, service) => {
  const branch = (c: Request) =>
    found(service.state.branches.get(branchOf(c.get('caller'))), 'la sucursal');
  const view = (c: Request) => {
    const { id, settings } = branch(c);
    const { id: locationId, ...own } = settingsOf(service.state, id);
    return { locationId, reservationsEnabled: Boolean(settings.reservationsEnabled), ...own };
  };

  api.get('/reservations/settings', (c) => {
    need(
      c.get('caller'),
      'RESERVATION_VIEW',
      'RESERVATION_MANAGE_AVAILABILITY',
      'RESERVATION_MANAGE_SETTINGS',
    );
    return c.json(view(c));
  });

  api.patch('/reservations/settings/availability', async (c) => {
    need(c.get('caller'), 'RESERVATION_MANAGE_AVAILABILITY');
    // The switch is split off because it belongs to the branch. Left among the changes it would
    // land in the other record, and `...own` in the view would then hide the branch's value.
    const { reservationsEnabled, ...changes } = await readBody(c, availability);
    const { id, settings } = branch(c);
    if (reservationsEnabled !== undefined) settings.reservationsEnabled = reservationsEnabled;
    Object.assign(settingsOf(service.state, id), changes);
    return c.json(view(c));
  });

  api.patch('/reservations/settings/policy', async (c) => {
    need(c.get('caller'), 'RESERVATION_MANAGE_SETTINGS');
    Object.assign(settingsOf(service.state, branch(c).id), await readBody(c, policy));
    return c.json(view(c));
  });
};
