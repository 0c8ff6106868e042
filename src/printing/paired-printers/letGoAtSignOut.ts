import { isSignedIn, useCurrentUserStore } from '@/core/session/currentUserStore';
import { getThermalTransport, letGoOfAllPrinters } from '../transport/transportRegistry';
import { hydrateThermalPrinters, useThermalPrinters } from './thermalPrinters';

/**
 * For start-up. A printer serves one device at a time, and the others go on working when somebody signs out here. What
 * still comes out afterwards lets go of its printer by itself: see `sendToPrinter`.
 */
export function letGoAtSignOut() {
  let wasSignedIn = isSignedIn();
  useCurrentUserStore.subscribe(() => {
    const isOver = wasSignedIn && !isSignedIn();
    wasSignedIn = isSignedIn();
    if (isOver) void letGo();
  });
}

async function letGo() {
  await hydrateThermalPrinters();
  const { printers } = useThermalPrinters.getState();
  // A desktop shell holds them over a reload of its page, which knows nothing of that.
  const transport = printers.length > 0 ? await getThermalTransport() : null;
  for (const printer of printers) transport?.disconnect(printer).catch(() => undefined);
  await letGoOfAllPrinters();
}
