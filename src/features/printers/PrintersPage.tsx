/*
 * Shows the page for printers: a card for the kitchen, an advanced part that opens on request, and
 * a way to the print queue. One state value says which sheet is open, so two sheets can't show at
 * once, and closing one sets it back to null. Sheets are mounted for editors alone; for others the
 * value may change, but nothing opens.
 */
import { router } from 'expo-router';
import ListOrdered from 'lucide-react-native/icons/list-ordered';
import { useState } from 'react';
import { useCanEdit } from '@/core/permissions/accessLevels';
import type { BackendPrinter } from '@/printing/server-printers/BackendPrinter';
import { PlainPage } from '@/shell/pages/PlainPage';
import { NavCard } from '@/ui';
import { ThermalPrintersSheet } from './bluetooth/ThermalPrintersSheet';
import { AdvancedPrinting } from './components/AdvancedPrinting';
import { KitchenPrintingCard } from './kitchen-printing/KitchenPrintingCard';
import { KitchenPrinterSetupSheet } from './kitchen-setup/KitchenPrinterSetupSheet';
import { PrinterFormSheet } from './server/PrinterFormSheet';
import { usePrintersPageState } from './usePrintersPageState';

/** A registered printer for editing it, "new" for adding one. */
type OpenSheet = 'setup' | 'bluetooth' | 'new' | BackendPrinter | null;

export function PrintersPage() {
  const list = usePrintersPageState();
  const isEditor = useCanEdit('settings.printers');
  const [isAdvanced, setAdvanced] = useState(false);
  // AdvancedPrinting gets this setter as it is, so a printer handed to it becomes the open sheet
  // without a lookup by id.
  const [sheet, setSheet] = useState<OpenSheet>(null);
  return (
    <PlainPage
      title="Impresoras"
      description="Conecta, prueba y recibe tus comandas"
      pulling={{ refreshing: list.isRefreshing, onRefresh: list.refetch }}
    >
      <KitchenPrintingCard
        onSetup={() => setSheet('setup')}
        onAdvanced={() => setAdvanced(!isAdvanced)}
      />
      {isAdvanced && (
        <AdvancedPrinting
          list={list}
          isEditor={isEditor}
          onOpenBluetooth={() => setSheet('bluetooth')}
          onOpenPrinter={setSheet}
          onClose={() => setAdvanced(false)}
        />
      )}
      <NavCard
        icon={ListOrdered}
        title="Cola de impresión"
        description="Revisar pendientes antes de activar la impresión automática"
        onPress={() => router.push('/settings/print-queue')}
      />
      {isEditor && <PrinterSheets sheet={sheet} onClose={() => setSheet(null)} />}
    </PlainPage>
  );
}

/**
 * The fixed words are sorted out first, which leaves "new" or a printer for the form at the end.
 */
function PrinterSheets({ sheet, onClose }: { sheet: OpenSheet; onClose: () => void }) {
  if (!sheet) return null;
  if (sheet === 'setup') return <KitchenPrinterSetupSheet onClose={onClose} />;
  if (sheet === 'bluetooth') return <ThermalPrintersSheet onClose={onClose} />;
  const printer = sheet === 'new' ? undefined : sheet;
  // Another id mounts the form anew, so nothing typed for one printer stays in the form of the
  // next. For "new" both the key and the printer are undefined.
  return <PrinterFormSheet key={printer?.id} printer={printer} onClose={onClose} />;
}
