/** A printer registered with the service: where print jobs go. */
export type BackendPrinter = {
  id: string;
  name: string;
  type: 'NETWORK' | 'BLUETOOTH';
  connectionType: 'WIFI' | 'ETHERNET' | 'CLOUD' | 'BLUETOOTH' | 'USB';
  paperWidth: 'MM_80' | 'MM_58';
  ipAddress?: string;
  hasAutoCutter: boolean;
  /** Favoured when another device relays a print and several would do. */
  isDefault: boolean;
  isActive: boolean;
  printStation?: string | null;
};
