import { lastSecondIso, startOfDayIso } from '@/core/dates/calendarDate';
import { isoDateInTz } from '@/core/dates/dates';
import { useCurrentUserStore } from '@/core/session/currentUserStore';

/*
 * A promotion holds in every branch, from the first to the last of its days, "AAAA-MM-DD". They are those of the
 * business: whoever looks from another time zone, and saves, must not move them.
 */

const zone = () => useCurrentUserStore.getState().timeZone;

export const dayOfPromotions = (instant: string) => isoDateInTz(instant, zone());

/** Null without a day, as for the last one. */
export const fromDay = (date: string) => (date ? startOfDayIso(date, zone()) : null);

export const throughDay = (date: string) => (date ? lastSecondIso(date, zone()) : null);
