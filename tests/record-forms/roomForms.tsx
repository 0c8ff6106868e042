/*
 * Describes forms of the dining room and the kitchen as data, for a test that opens each one and
 * saves it while a colleague changes the same record. A field has its label, its value before and
 * its value after, and may add the texts it shows for them. A null label marks what the test does
 * not touch in the form: the store changes it meanwhile, and the save has to leave it alone.
 * Fields that are empty in the record are listed too, because the test refuses a record with an
 * empty field it does not know.
 */
import { BRANCHES } from '#demo/seed/businesses';
import { categoryId } from '#demo/seed/catalog';
import { tableId } from '#demo/seed/floor';
import { printerId } from '#demo/seed/printers';
import { qrPointId } from '#demo/seed/qrPoints';
import { reservationId } from '#demo/seed/reservations';
import { stationId } from '#demo/seed/stations';
import { addDays } from '@/core/dates/calendarDate';
import { isoDateInTz, zonedWallTimeToUtcIso } from '@/core/dates/dates';
import type { KdsScreen } from '@/domain/kitchen/screens/types';
import type { QrPoint } from '@/domain/room/qr-points/types';
import type { Reservation } from '@/domain/room/reservations/types';
import type { DiningTable } from '@/domain/room/tables/types';
import { KdsScreenFormSheet } from '@/features/kitchen/stations/KdsScreenFormSheet';
import { PrinterFormSheet } from '@/features/printers/server/PrinterFormSheet';
import { QrPointSheet } from '@/features/qr-points/QrPointSheet';
import { useQrPointsPageState } from '@/features/qr-points/useQrPointsPageState';
import { ReservationForm } from '@/features/reservations/form/ReservationForm';
import { ReservationSettingsPage } from '@/features/reservations/settings/ReservationSettingsPage';
import { TableFormSheet } from '@/features/tables/editing/TableFormSheet';
import type { BackendPrinter } from '@/printing/server-printers/BackendPrinter';
import { HIDDEN, ignore, type RecordForm } from './RecordForm';

/**
 * Times are reckoned on this zone's clock, whatever the zone of the machine that runs the tests.
 */
const ZONE = 'America/Santiago';
/**
 * Takes today's date in the zone, adds a day and turns the time on the wall into UTC. On 5 March
 * there, '13:30' means half past one on 6 March. Being relative to now, the reservation does not
 * slip into the past as the calendar moves on.
 */
const tomorrowAt = (time: string) =>
  zonedWallTimeToUtcIso(addDays(isoDateInTz(Date.now(), ZONE), 1), time, ZONE);

/**
 * The sheet needs the state of its page, which comes from a hook. An entry's `form` is called as a
 * plain function, outside any render, so the hook needs a component around it.
 */
function SheetOfPoint({ point }: { point: QrPoint }) {
  const page = useQrPointsPageState();
  return <QrPointSheet point={point} page={page} onWriteTag={ignore} onClose={ignore} />;
}

export const ROOM_FORMS: readonly RecordForm[] = [
  {
    name: 'a table',
    // The record keeps its key while its code becomes 'T50'. Seats are typed as text but have to
    // be stored as a number, 6 and not '6'.
    record: (state) => state.tables.get(tableId('T5')),
    path: 'dining-tables',
    fields: {
      code: ['Código / número*', 'T5', 'T50'],
      area: ['Zona / salón', 'Terraza', 'Patio'],
      seats: ['Comensales', 4, 6],
      status: [null, 'AVAILABLE', 'CLEANING'],
      isActive: ['Mesa activa', true, false],
      positionX: [null, 10, 20],
      mergedIntoTableId: [null, null, null],
      qrToken: [null, 'token', 'token'],
      permanentId: [null, 'code', 'code'],
    },
    // Closing does nothing here, so the sheet stays until the test unmounts it.
    form: (table: DiningTable) => <TableFormSheet table={table} onClose={ignore} />,
  },
  {
    name: 'a reservation',
    // This name only finds the record: the test first overwrites it with 'Notaría Lastarria'. The
    // deposit moves with the party at 3000 a head, 24000 for 8 and 27000 for 9, and all of it
    // changes behind the open form.
    record: (state) => state.reservations.get(reservationId('Oficina Notarial Lastarria')),
    path: 'reservations',
    fields: {
      customerName: ['Cliente', 'Notaría Lastarria', 'Notaría Bellavista'],
      customerPhone: ['Teléfono (opcional)', '+56 9 8123 4500', '+56 9 8123 4511'],
      notes: ['Notas (opcional)', 'Traen torta', 'Una silla de bebé'],
      partySize: [null, 8, 9],
      startAt: [null, tomorrowAt('13:30'), tomorrowAt('14:00')],
      endAt: [null, tomorrowAt('15:00'), tomorrowAt('15:30')],
      tableId: [null, tableId('T3'), tableId('T4')],
      depositAmount: [null, '24000.00', '27000.00'],
      depositChargedAt: [null, tomorrowAt('00:00'), tomorrowAt('00:00')],
      noShowFeeAmount: [null, '10000.00', '12000.00'],
      noShowFeeChargedAt: [null, null, null],
    },
    form: (reservation: Reservation) => (
      <ReservationForm reservation={reservation} onSuccess={ignore} onClose={ignore} />
    ),
  },
  {
    name: 'how a branch takes reservations',
    // Kept under the id of its branch. There is no path, so the page gets no record and reads the
    // settings itself. A sum is typed as '12000' and has to be stored as '12000.00'.
    record: (state) => state.reservationSettings.get(BRANCHES.center),
    fields: {
      waitlistEnabled: ['Lista de espera', true, false],
      reservationLeadTimeMinutes: [null, 30, 60],
      reservationSlotDurationMinutes: [null, 90, 120],
      maxReservationPartySize: [null, 12, 20],
      reservationDepositRequired: ['Pedir depósito para confirmar', true, false],
      reservationDepositAmount: ['Monto del depósito (CLP)', '10000.00', '12000.00'],
      reservationNoShowFeeAmount: ['Cargo por no presentarse (CLP)', '5000.00', '6000.00'],
      reservationCancellationWindowHours: [null, 24, 48],
    },
    form: () => <ReservationSettingsPage />,
  },
  {
    name: 'a QR point',
    record: (state) => state.qrPoints.get(qrPointId('Barra')),
    path: 'qr-points',
    fields: {
      tableId: [null, null, null],
      label: [null, 'Barra', 'Terraza'],
      isActive: ['Activo', true, false],
    },
    // Its one labelled field is the switch, and no button is pressed after it, so the press alone
    // has to store the change.
    form: (point: QrPoint) => <SheetOfPoint point={point} />,
    save: [],
  },
  {
    name: 'a printer',
    // The address goes in as it stands, since its three points keep it from being read as a
    // decimal number.
    record: (state) => state.printers.get(printerId('Cocina')),
    path: 'printers',
    fields: {
      name: ['Nombre*', 'Cocina', 'Cocina del fondo'],
      paperWidth: [null, 'MM_80', 'MM_58'],
      printStation: [null, 'COCINA', 'BARRA'],
      ipAddress: ['Dirección IP', '192.168.1.50', '192.168.1.51'],
      hasAutoCutter: ['Cortador automático', true, false],
      isDefault: ['Preferida', true, false],
    },
    form: (printer: BackendPrinter) => <PrinterFormSheet printer={printer} onClose={ignore} />,
  },
  {
    name: 'a station of the kitchen',
    // The form shows just the minutes out of `configJson`, hence the texts '10' and '12' beside
    // the whole objects. The columns must survive the save, and so must the inactive category in
    // the filter.
    record: (state) => state.kdsScreens.get(stationId('Barra')),
    path: 'kds-screens',
    fields: {
      name: ['Nombre', 'Barra', 'Barra de la terraza'],
      type: [null, 'BAR', 'CUSTOM'],
      filterCategoryIds: [null, [HIDDEN.category], [HIDDEN.category, categoryId('Postres')]],
      filterDiningModes: [null, ['DINE_IN'], ['TAKEAWAY']],
      configJson: [
        'Avisar demora después de (minutos)',
        { alertAfterMinutes: 10, columns: 3 },
        { alertAfterMinutes: 12, columns: 3 },
        ['10', '12'],
      ],
      isActive: ['Pantalla activa', true, false],
    },
    // The button here is called 'Guardar', and names are matched whole, so the usual 'Guardar
    // cambios' would not be found.
    form: (station: KdsScreen) => (
      <KdsScreenFormSheet
        editing={station}
        branches={[]}
        branchId={BRANCHES.center}
        onClose={ignore}
      />
    ),
    save: ['Guardar'],
  },
];
