import { useMutation } from '@tanstack/react-query';
import { Fragment, type ReactNode, useState } from 'react';
import { View } from 'react-native';
import { showErrorToast } from '@/core/errors/errorToast';
import type { RecordWrites } from '@/core/writes/recordWrites';
import { useOneAtATime } from '@/core/writes/useOneAtATime';
import { RowSeparator, Text } from '@/ui';
import { Panel } from '../Panel';
import { PartRow } from './components/PartRow';

type PartsPanelProps<Part extends { id: string }> = {
  title: string;
  /** "nivel" */
  noun: string;
  emptyText: string;
  parts: readonly Part[];
  canManage: boolean;
  removal: RecordWrites<Part, object>['remove'];
  renderTexts: (part: Part) => ReactNode;
  /** For a new part, or for the one that is being edited. */
  renderForm: (part: Part | undefined, onClose: () => void) => ReactNode;
};

/** The tiers or the rules of the program, above one form for them. */
export function PartsPanel<Part extends { id: string }>({
  title,
  noun,
  emptyText,
  parts,
  canManage,
  removal,
  renderTexts,
  renderForm,
}: PartsPanelProps<Part>) {
  const { mutateAsync: removePart } = useMutation(removal);
  const { run, isRunning: isRemoving } = useOneAtATime();
  /** The count makes every form another one, also after a new part. */
  const [form, setForm] = useState({ count: 0, partId: '' });
  const open = (partId = '') => setForm(({ count }) => ({ count: count + 1, partId }));

  function remove(id: string) {
    if (id === form.partId) open();
    void run(() => removePart(id).catch(showErrorToast));
  }

  return (
    <Panel title={title}>
      {parts.length === 0 ? (
        <Text variant="caption" tone="faint">
          {emptyText}
        </Text>
      ) : (
        <View>
          {parts.map((part, index) => (
            <View key={part.id}>
              {index > 0 ? <RowSeparator inset={0} /> : null}
              <PartRow
                noun={noun}
                canManage={canManage}
                isRemoving={isRemoving}
                onEdit={() => open(part.id)}
                onRemove={() => remove(part.id)}
              >
                {renderTexts(part)}
              </PartRow>
            </View>
          ))}
        </View>
      )}
      {canManage ? (
        <Fragment key={form.count}>
          {renderForm(
            parts.find(({ id }) => id === form.partId),
            () => open(),
          )}
        </Fragment>
      ) : null}
    </Panel>
  );
}
