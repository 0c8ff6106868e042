/*
 * Draws the switches of a branch from the list in TOGGLE_SECTIONS, so a row added there appears
 * here without further code. Each switch reads its value from the form and saves itself through
 * saveToggle, with a confirmation chosen by its key. A warning is slipped in under
 * allowWaiterCharge.
 */
import { Fragment } from 'react';
import { TOGGLE_SECTIONS } from '@/domain/branches/toggleSections';
import { AutoSaveSwitchRow, Callout, FormSection } from '@/ui';
import { confirmationForToggle } from '../confirmationForToggle';
import type { BranchSettingsForm } from '../useBranchSettingsForm';

export const ToggleSections = ({ form }: { form: BranchSettingsForm }) =>
  TOGGLE_SECTIONS.map(({ title, icon, rows }) => (
    <FormSection key={title} title={title} icon={icon}>
      {rows.map(({ key, label, hint }) => (
        <Fragment key={key}>
          <AutoSaveSwitchRow
            label={label}
            hint={hint}
            value={form.isOn(key)}
            disabled={!form.editable}
            confirmation={confirmationForToggle(key)}
            onSave={(isOn) => form.saveToggle(key, isOn)}
          />
          {key === 'allowWaiterCharge' ? <WaitersTablesNote form={form} /> : null}
        </Fragment>
      ))}
    </FormSection>
  ));

/** Neither the waiter who took a table may charge it, nor anybody else. */
function WaitersTablesNote({ form }: { form: BranchSettingsForm }) {
  // One of the two is enough to hide the note. It looks at both, so switching the other one also
  // updates it.
  const isCharged = form.isOn('allowWaiterCharge') || form.isOn('allowCrossCashierSettlement');
  return isCharged ? null : (
    <Callout
      variant="warning"
      title="Nadie puede cobrar las mesas de los meseros"
      description="Encendé “Cobrar órdenes de otro cajero” o “El mesero puede cobrar”."
    />
  );
}
