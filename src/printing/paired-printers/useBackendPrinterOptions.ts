import { usePrinters } from '../server-printers/printerQueries';

/** The registered printers, as choices for the one whose jobs a paired printer prints. */
export function useBackendPrinterOptions() {
  const { data, isLoading } = usePrinters();
  return {
    /** None until they are known. */
    options: data?.map(({ id, name, printStation }) => ({
      value: id,
      label: printStation ? `${name} · ${printStation}` : name,
    })),
    find: (printerId: string | null) => data?.find(({ id }) => id === printerId),
    isLoading,
  };
}
