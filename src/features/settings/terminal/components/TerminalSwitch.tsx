/*
 * Ties one on/off setting of the branch to a switch row that saves itself, taking value, rights
 * and saving state from the query its caller passes in.
 */
import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import type { BranchSwitch } from '@/domain/branches/types';
import type { useBranchSettingsPatch } from '@/domain/branches/useBranchSettingsPatch';
import { AutoSaveSwitchRow } from '@/ui';

type TerminalSwitchProps = {
  query: ReturnType<typeof useBranchSettingsPatch>;
  setting: BranchSwitch;
  label: string;
  hint: string;
  /** Asked before every change. */
  confirmation?: { title: string; message: string };
};

/**
 * The patch holds just the switched key, so no other setting is written. A running save disables
 * the switches that share the query.
 */
export const TerminalSwitch = ({
  query: { settings, canEdit, isSaving, save },
  setting,
  confirmation,
  ...texts
}: TerminalSwitchProps) => (
  <AutoSaveSwitchRow
    {...texts}
    value={isSwitchedOn(settings, setting)}
    disabled={!canEdit || isSaving}
    confirmation={confirmation && { ...confirmation, confirmLabel: 'Aplicar cambio' }}
    onSave={(isOn) => save({ [setting]: isOn })}
  />
);
