/*
 * Asks for a colleague's PIN only once it is settled whose PIN it will be. `useApproverSelection`
 * loads the people who may approve the action, and the early returns go through its outcomes in a
 * fixed order: loading, failed, nobody, still to be chosen. What remains is one approver, whose id
 * goes out with the PIN through `onSubmit`. The people come from the selection hook, while
 * verification and its error text come from the caller through `pad`. The only link between the
 * two is `triedId`, which says whose attempt the error is about.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { PermissionKey } from '@/core/permissions/permissionKeys';
import { Button, Spinner, Text } from '@/ui';
import { colors, font, space } from '@/ui/tokens';
import { ApproverRow } from './ApproverRow';
import { APPROVAL_TITLE, CodePad, type CodePadProps } from './CodePad';
import { useApproverSelection } from './useApproverSelection';

/**
 * Everything of the keypad passes through except `onSubmit`, which is replaced by one that also
 * names the approver.
 */
type ApproverGateProps = Omit<CodePadProps, 'onSubmit'> & {
  action: PermissionKey;
  onSubmit: (pin: string, approverUserId: string) => void;
};

/** The keypad, as soon as it is clear whose PIN it takes. */
export function ApproverGate({ action, onSubmit, ...pad }: ApproverGateProps) {
  // These defaults stand in for undefined only, so a null title stays null and shows no heading.
  // `pad` itself is not changed by them.
  const { title = APPROVAL_TITLE, subtitle = 'Esta acción requiere autorización.' } = pad;
  const { isLoading, isError, retry, none, choices, approver, pick, unpick } =
    useApproverSelection(action);
  // Id of the person whose PIN was submitted last. If A is refused and B is picked, `triedId` is A
  // and the approver is B, so the error is hidden; going back to A shows it again for as long as
  // the caller still holds it. Before the first attempt it is null and the caller's error passes
  // unchanged.
  const [triedId, setTriedId] = useState<string | null>(null);
  // The error belongs to the person whose PIN was refused.
  const error = triedId && triedId !== approver?.id ? null : pad.error;

  // Has to come first: while loading there is no approver, no choice and no `none`, which would
  // otherwise end in a picker without people.
  if (isLoading) {
    return (
      <Notice title={title}>
        <Spinner color={colors.text} />
      </Notice>
    );
  }
  if (isError) {
    return (
      <Notice
        title={title}
        text="No pudimos ver quién puede autorizar esto. Revisá la conexión y reintentá."
      >
        <View style={styles.actions}>
          <View style={styles.action}>
            <Button title="Cancelar" variant="secondary" onPress={pad.onCancel} />
          </View>
          <View style={styles.action}>
            <Button title="Reintentar" onPress={retry} />
          </View>
        </View>
      </Notice>
    );
  }
  if (none) {
    return (
      <Notice
        title="Nadie puede autorizar esto"
        text="No hay nadie con código de autorización que pueda aprobar esta acción. Pedile a quien administre el equipo que le asigne un código a un encargado."
      >
        <Button title="Cerrar" variant="secondary" onPress={pad.onCancel} />
      </Notice>
    );
  }
  // Reached with several candidates and none picked, and also when the picked one is missing from
  // a newer list.
  if (!approver) {
    return (
      <Notice
        title={title}
        subject={pad.subject}
        text="¿Quién autoriza? Elegí a la persona: ella tiene que teclear su código."
        error={error}
      >
        <View style={styles.people}>
          {choices.map(({ id, name }) => (
            <ApproverRow key={id} name={name} onPress={() => pick(id)} />
          ))}
        </View>
        <Button title="Cancelar" variant="secondary" onPress={pad.onCancel} />
      </Notice>
    );
  }
  // The key gives each approver a keypad of their own, so digits typed for one person are not
  // carried over to the next. `pad` is spread before the other props, so that they win over what
  // it holds.
  return (
    <View style={styles.code}>
      <CodePad
        key={approver.id}
        {...pad}
        subtitle={`${subtitle} Autoriza: ${approver.name}.`}
        error={error}
        onSubmit={(pin) => {
          // Noted before the PIN is handed on, so that a refusal already finds its owner.
          setTriedId(approver.id);
          onSubmit(pin, approver.id);
        }}
      />
      {choices.length > 0 ? (
        // Keeps its place while the PIN is checked, or the keys would move.
        <View aria-hidden={pad.isVerifying} style={pad.isVerifying && styles.unseen}>
          <Button
            title="Elegir a otra persona"
            variant="ghost"
            disabled={pad.isVerifying}
            onPress={unpick}
          />
        </View>
      ) : null}
    </View>
  );
}

type NoticeProps = {
  title: string | null;
  subject?: string | null;
  text?: string;
  error?: string | null;
  children: ReactNode;
};

/**
 * The frame shared by the states without a keypad. Empty or null texts are left out along with
 * their element.
 */
function Notice({ title, subject, text, error, children }: NoticeProps) {
  return (
    <View style={styles.column}>
      <View style={styles.texts}>
        {title ? (
          <Text variant="subtitle" style={styles.centered}>
            {title}
          </Text>
        ) : null}
        {subject ? <Text style={[styles.centered, styles.subject]}>{subject}</Text> : null}
        {text ? (
          <Text variant="caption" tone="muted" aria-live="polite" style={styles.centered}>
            {text}
          </Text>
        ) : null}
      </View>
      {error ? (
        <Text variant="caption" tone="danger" aria-live="polite" style={styles.centered}>
          {error}
        </Text>
      ) : null}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  code: { gap: space.lg },
  column: { alignSelf: 'center', width: '100%', maxWidth: 360, gap: space.lg },
  texts: { gap: space.xs },
  centered: { textAlign: 'center' },
  subject: { fontWeight: font.weight.bold },
  people: { gap: space.sm },
  actions: { flexDirection: 'row', gap: space.sm },
  action: { flex: 1 },
  unseen: { opacity: 0 },
});
