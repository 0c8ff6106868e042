import { letGoAtSignOut } from './paired-printers/letGoAtSignOut';
import { placeOldPairings } from './paired-printers/placeOldPairings';
import { createThermalTransport } from './transport/createThermalTransport';
import { setThermalTransportFactory } from './transport/transportRegistry';

/** For start-up: the way to the printers is only made when something is printed. */
export function preparePrinters() {
  void placeOldPairings();
  letGoAtSignOut();
  setThermalTransportFactory(createThermalTransport);
}
