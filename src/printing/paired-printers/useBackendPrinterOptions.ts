import { usePrinters } from '../server-printers/printerQueries';

/** The registered printers, as choices for the one whose jobs a paired printer prints. */
export function useBackendPrinterOptions() {
  const { data = [] } = usePrinters();
  return data.map(({ id, name, printStation }) => ({
    value: id,
    label: printStation ? `${name} · ${printStation}` : name,
  }));
}
