/*
 * Lists the parts of a program with buttons to edit and remove them, above one form that serves
 * for adding and for editing. The form state holds the id of the edited part, empty for a new one,
 * and a count that is the form's key, so each opening mounts a fresh form. Starting an edit first
 * goes through the mounted form's leave. The form sends its own saves, so the panel learns of them
 * from the running mutations.
 */
import { type Mutation, useIsMutating, useMutation } from '@tanstack/react-query';
import { type ReactNode, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { showErrorToast } from '@/core/errors/errorToast';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import type { RecordWrites } from '@/core/writes/recordWrites';
import { RowSeparator, Text } from '@/ui';
import { SettlingRows } from '@/ui/list/SettlingRows';
import { FormWithin, type FormWithinHandle } from '@/ui/sheet/FormWithin';
import { space } from '@/ui/tokens';
import { Panel } from '../Panel';
import { PartRow } from './components/PartRow';

type PartsPanelProps<Part extends { id: string }, Input extends object> = {
  title: string;
  /** "nivel" */
  noun: string;
  emptyText: string;
  parts: readonly Part[];
  canManage: boolean;
  writes: RecordWrites<Part, Input>;
  renderTexts: (part: Part) => ReactNode;
  /** For a new part, or for the one that is being edited. */
  renderForm: (part: Part | undefined, onClose: () => void) => ReactNode;
};

/** The tiers or the rules of the program, above one form for them. */
export function PartsPanel<Part extends { id: string }, Input extends object>({
  title,
  noun,
  emptyText,
  parts,
  canManage,
  writes,
  renderTexts,
  renderForm,
}: PartsPanelProps<Part, Input>) {
  const { mutateAsync: removePart } = useMutation(writes.remove);
  const { run, isRunning: isRemoving } = useOneAtATime();
  // A save is known by the identity of its function: the form must send through the same writes
  // that are passed here, and those functions must not be made anew on each render. Removals don't
  // count as saves.
  const saves: unknown[] = [writes.create.mutationFn, writes.change.mutationFn];
  const isSaving =
    useIsMutating({ predicate: ({ options }: Mutation) => saves.includes(options.mutationFn) }) > 0;
  /** The count makes every form another one, also after a new part. */
  const [form, setForm] = useState({ count: 0, partId: '' });
  const typed = useRef<FormWithinHandle>(null);
  // Editing "a" turns { count: 0, partId: '' } into { count: 1, partId: 'a' }. Closing then gives
  // { count: 2, partId: '' }, the form for a new part.
  const open = (partId = '') => setForm(({ count }) => ({ count: count + 1, partId }));

  function remove(id: string) {
    // The form of a part that is being removed makes way first, so that nobody goes on editing it.
    if (id === form.partId) open();
    // A failed removal goes to a toast, as the failure note in the form belongs to the form's own
    // writes.
    void run(() => removePart(id).catch(showErrorToast));
  }

  return (
    <Panel title={title}>
      {parts.length === 0 ? (
        <Text variant="caption" tone="faint">
          {emptyText}
        </Text>
      ) : (
        <SettlingRows order={parts.length}>
          {parts.map((part, index) => (
            <View key={part.id}>
              {index > 0 ? <RowSeparator inset={0} /> : null}
              <PartRow
                noun={noun}
                canManage={canManage}
                isSaving={isSaving}
                isRemoving={isRemoving}
                onEdit={() => typed.current?.leave(() => open(part.id))}
                onRemove={() => remove(part.id)}
              >
                {renderTexts(part)}
              </PartRow>
            </View>
          ))}
        </SettlingRows>
      )}
      {canManage ? (
        // The second of two quick taps isn't for the form that comes next.
        <SettlingRows order={form.count} style={styles.form}>
          <FormWithin key={form.count} ref={typed}>
            {renderForm(
              parts.find(({ id }) => id === form.partId),
              () => open(),
            )}
          </FormWithin>
        </SettlingRows>
      ) : null}
    </Panel>
  );
}

const styles = StyleSheet.create({ form: { gap: space.lg } });
