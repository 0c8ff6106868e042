/*
 * Lets people choose the default printers of a branch and four of its policies. Every choice goes
 * to the form's draft as a patch with a single field, so it leaves the others alone and is not
 * saved from here. The printers come from their own query, and the section stays usable while that
 * one loads or fails.
 */
import Printer from 'lucide-react-native/icons/printer';
import type { BackendPrinter } from '@/printing/server-printers/BackendPrinter';
import { usePrinters } from '@/printing/server-printers/printerQueries';
import { ChoiceGroup, FormSection, Select, Text } from '@/ui';
import {
  BOLETA_POLICIES,
  CASH_CLOSE_MODES,
  DEDUCTION_TRIGGERS,
  TIPS_MODES,
} from '../settingOptions';
import type { BranchSettingsForm } from '../useBranchSettingsForm';

export function BranchSelectSections({ form }: { form: BranchSettingsForm }) {
  const { fields, change, editable } = form;
  // isLoadingError is true only when the first load failed. If a later refetch fails, the list
  // read before stays in use and no error is shown.
  const { data: printers, isLoadingError } = usePrinters();
  return (
    <>
      <FormSection icon={Printer} title="Impresoras por defecto">
        {isLoadingError ? (
          <Text variant="caption" tone="danger">
            No se pudieron cargar las impresoras.
          </Text>
        ) : null}
        <PrinterField
          label="Recibo"
          printers={printers}
          printerId={fields.defaultReceiptPrinterId}
          editable={editable}
          onChange={(defaultReceiptPrinterId) => change({ defaultReceiptPrinterId })}
        />
        <PrinterField
          label="Comanda de cocina"
          printers={printers}
          printerId={fields.defaultKitchenPrinterId}
          editable={editable}
          onChange={(defaultKitchenPrinterId) => change({ defaultKitchenPrinterId })}
        />
        <Text variant="caption" tone="muted">
          Las comandas van a su impresora desde cualquier equipo. Los recibos, cuando el que vende
          no tiene una propia.
        </Text>
      </FormSection>
      <ChoiceGroup
        label="Política de boleta"
        value={fields.boletaPolicy}
        options={BOLETA_POLICIES}
        disabled={!editable}
        onChange={(boletaPolicy) => change({ boletaPolicy })}
      />
      <ChoiceGroup
        label="Modo de cierre de caja"
        value={fields.cashCloseMode}
        options={CASH_CLOSE_MODES}
        disabled={!editable}
        onChange={(cashCloseMode) => change({ cashCloseMode })}
      />
      <ChoiceGroup
        label="Reparto de la propina"
        value={fields.tipsDistributionMode}
        options={TIPS_MODES}
        disabled={!editable}
        onChange={(tipsDistributionMode) => change({ tipsDistributionMode })}
      />
      <ChoiceGroup
        label="Cuándo se descuenta el stock"
        value={fields.inventoryDeductionTrigger}
        options={DEDUCTION_TRIGGERS}
        disabled={!editable}
        onChange={(inventoryDeductionTrigger) => change({ inventoryDeductionTrigger })}
      />
    </>
  );
}

type PrinterFieldProps = {
  label: string;
  /** Undefined until they are read. */
  printers: readonly BackendPrinter[] | undefined;
  /** Empty for none. */
  printerId: string;
  editable: boolean;
  onChange: (printerId: string) => void;
};

/**
 * An id that is not among the options has no label of its own, so the placeholder speaks for it.
 * With "p1" chosen and the printers still undefined, the only option is "Sin asignar" and the
 * placeholder says "Asignada". Once the list is read without "p1", it says that the printer is no
 * longer there. The empty id is a real option, so "none" does not fall back to the placeholder.
 * Keep both texts apart, or a slow load would look like a deleted printer.
 */
const PrinterField = ({ label, printers, printerId, editable, onChange }: PrinterFieldProps) => (
  <Select
    label={label}
    value={printerId}
    placeholder={printers ? 'Una que ya no está en la lista' : 'Asignada'}
    disabled={!editable}
    options={[
      { value: '', label: 'Sin asignar' },
      ...(printers ?? []).map(({ id, name }) => ({ value: id, label: name })),
    ]}
    onChange={(id) => onChange(id ?? '')}
  />
);
