import { setPrintHealth } from '@/domain/alerts/printHealth';
import { PrintHealthSheetHost } from '@/features/printers/health/PrintHealthSheetHost';
import { usePrintHealth } from '@/features/printers/health/usePrintHealth';

const useUnprintedCount = () => usePrintHealth().jobs.length;

setPrintHealth({ useUnprintedCount, SheetHost: PrintHealthSheetHost });
