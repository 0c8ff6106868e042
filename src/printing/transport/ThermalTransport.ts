import type { ThermalPrinter } from './ThermalPrinter';

export type FoundPrinter = Pick<ThermalPrinter, 'deviceId' | 'name' | 'cols' | 'hasAutoCutter'>;

/** The one way in which bytes leave this device for a paired printer. */
export type ThermalTransport = {
  /** What the transport believes, without asking the printer. */
  isConnected: (printer: ThermalPrinter) => boolean;
  isConnectedLive?: (printer: ThermalPrinter) => Promise<boolean>;
  /** Resolves when the printer can receive. */
  connect: (printer: ThermalPrinter) => Promise<void>;
  /** Resolves when the last byte was handed to the link. */
  write: (printer: ThermalPrinter, bytes: ArrayLike<number>) => Promise<void>;
  disconnect: (printer: ThermalPrinter) => Promise<void>;
  /** Lets go of every printer, each after what is under way there. */
  disconnectAll?: () => Promise<void>;
  /** Resolves when the scan has ended. */
  scan?: (onFound: (found: FoundPrinter) => void, durationMs: number) => Promise<void>;
  stopScan?: () => void;
};
