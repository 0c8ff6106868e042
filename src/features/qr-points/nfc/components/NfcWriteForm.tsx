/*
 * Shows which points will be written and lets people choose one protection for the whole run. The
 * mode decides what else is on the screen: the permanent lock brings a warning and a switch, the
 * password mode needs the keys of the branches. The button hands the targets, a lock flag and the
 * keys to onStart, after which the session leaves IDLE and the sheet swaps this form for the run.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { Button, Callout, ChoiceGroup, SwitchRow, Text } from '@/ui';
import { font, space } from '@/ui/tokens';
import type { NfcTagWriter } from '../createNfcTagWriter';
import {
  NFC_DEFAULT_PROTECTION,
  NFC_LOCK_IRREVERSIBLE_WARNING,
  NFC_PROTECTION_OPTIONS,
  nfcProtectionNeedsConfirm,
} from '../nfcProtection';
import type { NfcWriteTarget } from '../nfcWriteSession';
import { useTagKeys } from '../useTagKeys';

type NfcWriteFormProps = {
  targets: readonly NfcWriteTarget[];
  onStart: NfcTagWriter['start'];
};

/** What will be written, and how the tags are protected. */
export function NfcWriteForm({ targets, onStart }: NfcWriteFormProps) {
  const [mode, setMode] = useState(NFC_DEFAULT_PROTECTION);
  const [isConfirmed, setConfirmed] = useState(false);
  // While this holds, the button stays off until the switch is on.
  const needsConfirm = nfcProtectionNeedsConfirm(mode);
  // In password mode the start also waits for byBranch. A branch that has no key doesn't block it:
  // the callout says that its tag stays rewritable.
  const keys = useTagKeys(mode === 'PASSWORD');
  return (
    <>
      <Targets targets={targets} />
      <ChoiceGroup
        label="Protección del tag"
        value={mode}
        options={NFC_PROTECTION_OPTIONS.map((option) => ({
          value: option.mode,
          label: option.label,
          hint: option.consequence,
        }))}
        onChange={(next) => {
          setMode(next);
          // Here `mode` is still the value before the press. Choosing the same option again keeps
          // the confirmation, a real change drops it, so that coming back to the lock asks once
          // more.
          if (next !== mode) setConfirmed(false);
        }}
      />
      {needsConfirm ? (
        <>
          <Callout
            variant="warning"
            title="Esto no se puede deshacer"
            description={NFC_LOCK_IRREVERSIBLE_WARNING}
          />
          <SwitchRow
            label="Entiendo que el tag queda así para siempre"
            hint="Revisá la dirección de arriba antes de seguir."
            value={isConfirmed}
            onValueChange={setConfirmed}
          />
        </>
      ) : null}
      <Text variant="caption" tone="muted">
        {NFC_PROTECTION_OPTIONS.find((option) => option.mode === mode)?.caveat}
      </Text>
      {keys.problem ? (
        <Callout
          variant="warning"
          title={keys.problem}
          action={{ label: 'Reintentar', onPress: keys.retry }}
        />
      ) : null}
      {keys.isLoading ? (
        <Text variant="caption" tone="muted">
          Preparando la protección del tag…
        </Text>
      ) : null}
      {keys.byBranch && targets.some((target) => !keys.protects(target)) ? (
        <Callout
          variant="warning"
          title="Esta sucursal todavía no tiene contraseña"
          description="El tag va a quedar reescribible: cualquiera con un teléfono puede cambiarlo."
        />
      ) : null}
      <Button
        title={targets.length > 1 ? 'Empezar la tanda' : 'Grabar'}
        loading={keys.isLoading}
        disabled={(needsConfirm && !isConfirmed) || (mode === 'PASSWORD' && !keys.byBranch)}
        onPress={() => onStart(targets, mode === 'PERMANENT_LOCK', keys.byBranch)}
      />
    </>
  );
}

/**
 * A batch shows the shared host instead of every address. It is read from the first target alone,
 * so the targets of one batch must have the same host.
 */
function Targets({ targets }: { targets: readonly NfcWriteTarget[] }) {
  const [first] = targets;
  const isBatch = targets.length > 1;
  const host = first?.url.replace(/^https:\/\//, '').split('/')[0];
  return (
    <View style={{ gap: space.xs }}>
      <Text variant="label" tone="muted">
        {isBatch ? `${targets.length} soportes, uno por vez` : 'Se va a grabar'}
      </Text>
      <Text style={{ fontWeight: font.weight.bold }}>
        {targets.map(({ name }) => name).join(' · ')}
      </Text>
      {isBatch ? (
        <Text style={{ fontWeight: font.weight.bold }}>
          Los {targets.length} van a apuntar a {host}
        </Text>
      ) : (
        <Text variant="caption" tone="muted">
          {first?.url}
        </Text>
      )}
    </View>
  );
}
