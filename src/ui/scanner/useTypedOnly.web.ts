/** A browser tells `ScannerKeys` of every key, also of those for a field. */
export const useTypedOnly = (_field: object) => ({});
