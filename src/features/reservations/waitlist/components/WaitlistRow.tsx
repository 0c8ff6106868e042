/*
 * Draws one party of the queue with its place, contact button, status and note, and the steps that
 * can be taken: calling, seating or removing. The steps go through the page state, which runs one
 * at a time, so during a step the buttons of all rows are disabled. Which buttons appear depends
 * on the entry's status and on the user's permissions. Removing asks for confirmation, and so does
 * calling guests who left no phone.
 */
import { StyleSheet, View } from 'react-native';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import {
  Badge,
  Button,
  ContactButtons,
  confirmDestructive,
  showDialog,
  Text,
  useAppColor,
} from '@/ui';
import { colors, font, space, withAlpha } from '@/ui/tokens';
import type { WaitlistEntry } from '../types';
import type { WaitlistPageState } from '../useWaitlistPageState';
import { describeEntry, WAITLIST_STATUS_LABEL, waitsTooLong } from '../waitlistRules';

type WaitlistRowProps = { entry: WaitlistEntry; page: WaitlistPageState };

export function WaitlistRow({ entry, page }: WaitlistRowProps) {
  const { position, customerName, customerPhone, notes, status } = entry;
  const appColor = useAppColor();
  // Judged against the page's minute, so a row can turn late without the list being read again.
  const isLate = waitsTooLong(entry, page.now);
  // Colours the place number and the tint behind it. The badge turns to the warning as well, but
  // stays faint while the party is not late.
  const color = isLate ? colors.warning : appColor;
  // A status without a label is shown as the service sent it, so the badge is not left blank. An
  // empty phone or note takes up no room.
  return (
    <View style={styles.row}>
      <View style={styles.line}>
        <View style={[styles.position, { backgroundColor: withAlpha(color, 0.16) }]}>
          <Text style={[styles.strong, { color }]}>{position}</Text>
        </View>
        <View style={styles.texts}>
          <View style={styles.heading}>
            <Text style={[styles.strong, styles.name]}>{customerName}</Text>
            <View style={styles.line}>
              {customerPhone ? (
                <View style={styles.contact}>
                  <ContactButtons phone={customerPhone} actions={['whatsapp']} />
                </View>
              ) : null}
              <Badge
                label={WAITLIST_STATUS_LABEL[status] ?? status}
                color={isLate ? colors.warning : colors.textFaint}
              />
            </View>
          </View>
          <Text variant="caption" tone="muted">
            {describeEntry(entry, page.now)}
          </Text>
        </View>
      </View>
      {notes ? (
        <Text variant="caption" tone="muted" numberOfLines={2}>
          {notes}
        </Text>
      ) : null}
      <Steps entry={entry} page={page} />
    </View>
  );
}

function Steps({ entry, page }: WaitlistRowProps) {
  const { id, status, customerName, customerPhone } = entry;
  // The second of two quick taps would call the next guests, whose row moves up, or the same ones again.
  const isNew = useChangedJustNow(`${page.entries.indexOf(entry)} ${page.isChanging}`);
  const canEdit = useCan(PERMISSIONS.RESERVATION_EDIT);
  const canSeat = useCan(PERMISSIONS.RESERVATION_SEAT);
  // SEATED and CANCELLED are the end of the way: no step leads on from them, so the row has no
  // buttons.
  if (status !== 'WAITING' && status !== 'NOTIFIED') return null;
  // Either permission is enough for "Se fue", which has no check of its own below. Calling needs
  // the edit permission and seating needs the seat permission.
  if (!canEdit && !canSeat) return null;
  // `isChanging` covers a step anywhere in the queue. The key behind `isNew` joins the row's index
  // with that flag, so both the end of a step and a move from index 1 to 0 count as a change that
  // holds the buttons back.
  const button = { size: 'md', disabled: page.isChanging || isNew, style: styles.button } as const;
  /** Nothing reaches guests without a phone: somebody has to call them, before they count as called. */
  const callOut = () =>
    showDialog({
      title: `${customerName} no dejó teléfono`,
      message:
        'El aviso no le puede llegar. Decile en persona que hay mesa, y después marcá que ya le avisaste.',
      confirmLabel: 'Ya le avisé',
      cancelLabel: 'Volver',
    });
  // With a phone the dialog is skipped. Without one, going back leaves the party as WAITING and
  // sends nothing.
  async function notify() {
    if (customerPhone || (await callOut())) page.notify(id);
  }
  // Asks first because the entry can't be brought back and those behind it move up. Seating goes
  // ahead without a question.
  const askToRemove = () =>
    confirmDestructive({
      title: `¿Sacar a ${customerName} de la fila?`,
      message: 'Pierde su puesto y los que siguen suben un lugar. No se puede deshacer.',
      confirmLabel: 'Sacar de la fila',
      onConfirm: () => page.remove(id),
    });
  // "Avisar" goes once the party is NOTIFIED, but "Sentar" stays, so guests can be seated whether
  // or not they were called. The group carries the name because the button titles are the same in
  // each row, and a screen reader needs to tell them apart.
  return (
    <View role="group" aria-label={customerName} style={styles.steps}>
      {canEdit && status === 'WAITING' ? (
        <Button {...button} title="Avisar" variant="secondary" onPress={() => void notify()} />
      ) : null}
      {canSeat ? <Button {...button} title="Sentar" onPress={() => page.seat(id)} /> : null}
      <Button {...button} title="Se fue" variant="secondary" onPress={askToRemove} />
    </View>
  );
}

/**
 * The place is a circle because its radius, 20, is half of its 40 by 40 box. `minWidth: 0` lets
 * the texts get narrower than their content, so a long name wraps instead of pushing the row
 * wider.
 */
const styles = StyleSheet.create({
  row: { gap: space.sm, paddingVertical: space.md },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  position: {
    width: 40,
    height: 40,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 20,
  },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  strong: { fontWeight: font.weight.bold },
  // Beside a long name there is no room: it is called out, and has to be read whole.
  heading: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: space.md,
    rowGap: 2,
  },
  name: { flexGrow: 1, flexShrink: 1 },
  // Its touch area reaches over the lines above and below.
  contact: { marginVertical: -10, marginHorizontal: -space.sm },
  steps: { flexDirection: 'row', gap: space.sm },
  button: { flex: 1 },
});
