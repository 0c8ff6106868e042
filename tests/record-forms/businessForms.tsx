/*
 * Lists the forms that edit the business itself, from branches and settings to web pages,
 * payments, taxes, roles and loyalty, each with the demo record behind it. An entry pairs a
 * `record` function, which finds or creates a row in the state it is given, with the values of the
 * fields before and after a change. Sheets receive that row as an argument and have a `path`;
 * pages take nothing and have none. The entries for settings and loyalty share their lookups, so a
 * change to one of these reaches several forms.
 */
import { BRANCHES, defaultSettings, RESTAURANT } from '#demo/seed/businesses';
import { categoryId, paymentMethodId, productId } from '#demo/seed/catalog';
import { printerId } from '#demo/seed/printers';
import { roleId } from '#demo/seed/roles';
import { taxRateId } from '#demo/seed/taxRates';
import { findIn, type State } from '#demo/state';
import type { TaxRate } from '@/domain/branches/tax-rates/taxRate';
import type { Branch } from '@/domain/branches/types';
import type { LoyaltyRule, LoyaltyTier } from '@/domain/guests/loyalty/types';
import type { Role } from '@/domain/people/roles/role';
import { SurchargeForm } from '@/domain/sales/payments/methods/SurchargeForm';
import type { BranchPaymentMethod, PosPaymentMethod } from '@/domain/sales/payments/types';
import { BranchFormSheet } from '@/features/branches/BranchFormSheet';
import { LoyaltyProgramsPage } from '@/features/loyalty/program/LoyaltyProgramsPage';
import { RuleForm } from '@/features/loyalty/program/rules/components/RuleForm';
import { TierForm } from '@/features/loyalty/program/tiers/components/TierForm';
import { StoreConfigPage } from '@/features/online-store/branch-store/StoreConfigPage';
import { WebsiteConfigPage } from '@/features/online-store/website/WebsiteConfigPage';
import { BranchSettingsPage } from '@/features/settings/branch/BranchSettingsPage';
import { GeneralSettingsPage } from '@/features/settings/general/GeneralSettingsPage';
import { PaymentMethodFormSheet } from '@/features/settings/payment-methods/PaymentMethodFormSheet';
import { TaxRateFormSheet } from '@/features/settings/taxes/TaxRateFormSheet';
import { PosTerminalSettingsPage } from '@/features/settings/terminal/PosTerminalSettingsPage';
import { RoleFormSheet } from '@/features/team/roles/RoleFormSheet';
import { type Field, ignore, type RecordForm, recordIn } from './RecordForm';

/**
 * The same id finds the payment method and its surcharge at a branch, and the whole object is the
 * `catalog` half of the row that the surcharge form gets, so the two entries can't drift apart.
 */
const credit = { id: paymentMethodId('Crédito'), name: 'Crédito' };

/** What no form of typed settings touches: somebody else switches and chooses it meanwhile. */
const EVERY_SETTING: RecordForm['fields'] = {
  ...Object.fromEntries(
    Object.entries(defaultSettings)
      .filter(([, value]) => typeof value === 'boolean')
      .map(([name, value]): [string, Field] => [name, [null, value, !value]]),
  ),
  largeDiscountAmountThreshold: [null, 10000, 12000],
  minOnlineOrderAmount: [null, 3000, 4000],
  posCompleteApprovalThreshold: [null, 80000, 90000],
  giftCardMinIssuanceAmount: [null, 5000, 6000],
  giftCardMaxIssuanceAmount: [null, 50000, 60000],
  notifyEmail: [null, 'jefa@boldo.test', 'jefe@boldo.test'],
  webAutoprintKitchenTicket: [null, true, false],
  qrAutoprintKitchenTicket: [null, true, false],
  kioskAutoprintKitchenTicket: [null, true, false],
  defaultReceiptPrinterId: [null, printerId('Caja'), printerId('Cocina')],
  defaultKitchenPrinterId: [null, printerId('Cocina'), printerId('Caja')],
  cashCloseMode: [null, 'STRICT', 'BLIND'],
  menuLogoUrl: [null, 'https://boldo.test/a.png', 'https://boldo.test/b.png'],
  receiptLayoutJson: [null, { lines: 1 }, { lines: 2 }],
};

/**
 * Two forms edit this one object, each a different part of it. Both therefore spread
 * `EVERY_SETTING` first, to cover the settings they don't show as well. It is undefined if the
 * state lacks the branch.
 */
const settingsOfCenter = (state: State) => state.branches.get(BRANCHES.center)?.settings;
/**
 * Takes the first program in the order of the table, or undefined if the table is empty. The
 * entries for the program, its tier and its rule all start here, so they work on the same program.
 */
const programOf = (state: State) => [...state.loyaltyPrograms.values()][0];

/**
 * `form` takes `never` in `RecordForm`, which lets functions with different parameter types, or
 * with none, share this array. In return the compiler doesn't compare what `record` finds with
 * what `form` expects: whoever changes one has to change the other.
 */
export const BUSINESS_FORMS: readonly RecordForm[] = [
  {
    name: 'a branch',
    record: (state) => state.branches.get(BRANCHES.beach),
    path: 'branches',
    fields: {
      name: ['Nombre*', 'Boldo Concón', 'Boldo Reñaca'],
      code: ['Código', 'CON', 'REN'],
      address: ['Dirección', 'Avenida Borgoño 21000', 'Avenida Borgoño 14000'],
      city: ['Ciudad', 'Concón', 'Viña del Mar'],
      region: ['Región', 'Valparaíso', 'Quinta Región'],
      country: [null, 'CL', 'BO'],
      phone: ['Teléfono', '32 234 5678', '32 987 6543'],
      email: ['Email', 'concon@boldo.test', 'renaca@boldo.test'],
      openingHoursJson: [null, { weekly: {} }, { weekly: { monday: [] } }],
      slug: ['Dirección pública', 'boldo-concon', 'boldo-renaca'],
      storefrontEnabled: ['Mostrar en internet', true, false],
      isActive: ['Sucursal activa', true, false],
      isOpen: ['Abierta', true, false],
    },
    // The country and the opening hours have no label, so their later values, such as 'BO' for
    // 'CL', are changes from elsewhere that this sheet has to leave alone.
    form: (branch: Branch) => <BranchFormSheet branch={branch} onClose={ignore} />,
  },
  {
    name: 'the settings of a branch',
    record: settingsOfCenter,
    fields: {
      ...EVERY_SETTING,
      largeDiscountAmountThreshold: ['Descuento grande — monto (CLP)', 10000, 12000],
      largeDiscountPercentThreshold: ['Descuento grande — porcentaje', 20, 12.5],
      minOnlineOrderAmount: ['Mínimo de pedido online (CLP)', 3000, 4000],
      posCompleteApprovalThreshold: ['Completar pago requiere gerente desde (CLP)', 80000, 90000],
      tipsSuggestedPercents: ['Porcentajes sugeridos', [10, 15], [10, 20], ['10, 15', '10, 20']],
      giftCardMinIssuanceAmount: ['Gift card — monto mínimo (CLP)', 5000, 6000],
      giftCardMaxIssuanceAmount: ['Gift card — monto máximo (CLP)', 50000, 60000],
      notifyEmail: ['Correo del gerente', 'jefa@boldo.test', 'jefe@boldo.test'],
      customerWhatsappNumber: [
        'WhatsApp de la sucursal (lo ve el cliente)',
        '+56912345600',
        '+56987654300',
      ],
      businessDayStartHour: ['Hora en que empieza la jornada (0-23)', 5, 6],
    },
    // The labelled settings must come after the spread, because the later key wins: `notifyEmail`
    // enters with null and ends with 'Correo del gerente'. Switches that aren't named again keep
    // their null label and the opposite of their default as the later value. The suggested tips
    // need texts of their own, since the record holds the list [10, 15] and the form the words
    // '10, 15'.
    form: () => <BranchSettingsPage />,
  },
  {
    name: 'what the tickets of a branch say',
    record: settingsOfCenter,
    fields: {
      ...EVERY_SETTING,
      ticketHeaderText: ['Texto al inicio', 'Cocina Boldo', 'Boldo Centro'],
      ticketFooterText: ['Texto al final', '¡Gracias por venir!', 'Vuelvan pronto'],
      kitchenTicketFontSize: [null, 'NORMAL', 'LARGE'],
    },
    // The button of this page reads 'Guardar', so `save` has to replace the usual 'Guardar
    // cambios'.
    form: () => <PosTerminalSettingsPage />,
    parts: ['Impresión'],
    save: ['Guardar'],
  },
  {
    name: 'what the receipts of the business say',
    // The row has the id of the restaurant. If the table has none, the first call puts one there
    // with little more than that id, and later calls get the same row back.
    record: ({ tenantSettings }) => recordIn(tenantSettings, RESTAURANT),
    fields: {
      receiptHeader: ['Encabezado del recibo', 'Cocina Boldo', 'Boldo y Cía.'],
      receiptFooter: ['Pie del recibo', 'Gracias', 'Hasta pronto'],
      receiptLogoUrl: [null, 'https://boldo.test/a.png', 'https://boldo.test/b.png'],
      qrSheetLayout: [null, { columns: 2 }, { columns: 3 }],
    },
    form: () => <GeneralSettingsPage />,
  },
  {
    name: 'the menu of a branch on the web',
    // Here the id of the branch is the id of the row, so each branch can have one store at most.
    // The row is created on the first call if it is missing.
    record: ({ branchStores }) => recordIn(branchStores, BRANCHES.center),
    fields: {
      menuPrimaryColor: [null, '#2B6FCC', '#1A8A42'],
      menuSecondaryColor: [null, '#1A8A42', '#2B6FCC'],
      menuAccentColor: [null, '#D4820F', '#C43028'],
      menuBackgroundColor: [null, '#FFFFFF', '#FAFAFA'],
      menuTextColor: [null, '#111111', '#222222'],
      menuFontFamily: ['Tipografía (opcional)', 'Inter', 'Lora'],
      menuLayoutStyle: [null, 'GRID', 'LIST'],
      menuShowImages: ['Imágenes', true, false],
      menuShowDescriptions: ['Descripciones', true, false],
      menuShowPrices: ['Precios', true, false],
      menuShowBranchInfo: ['Info de sucursal', true, false],
      menuLogoUrl: [null, 'https://boldo.test/a.png', 'https://boldo.test/b.png'],
      menuHeroImageUrl: [null, 'https://boldo.test/c.png', 'https://boldo.test/d.png'],
      menuBannerText: ['Texto del banner (opcional)', 'Hoy hay cazuela', 'Hoy hay porotos'],
    },
    // Colors, layout and picture addresses have no label, while the font, the switches and the
    // banner do. A save has to write the second kind without putting back old values of the first.
    form: () => <StoreConfigPage />,
  },
  {
    name: 'the website',
    // This is a plain lookup by the id of the restaurant: unlike `recordIn` it creates nothing, so
    // the state must already hold a website.
    record: (state) => state.websites.get(RESTAURANT),
    fields: {
      businessName: ['Nombre del negocio', 'Cocina Boldo', 'Boldo'],
      menuTitle: ['Título del menú', 'Nuestra carta', 'La carta'],
      welcomeText: ['Texto de bienvenida (opcional)', 'Cocina chilena', 'Cocina de mercado'],
      footerText: ['Pie de página (opcional)', 'Merced 480', 'Merced 482'],
      logoUrl: [null, 'https://boldo.test/a.png', 'https://boldo.test/b.png'],
      heroImageUrl: [null, 'https://boldo.test/c.png', 'https://boldo.test/d.png'],
      faviconUrl: [null, 'https://boldo.test/e.png', 'https://boldo.test/f.png'],
      whatsappNumber: ['WhatsApp', '+56 9 1234 5600', '+56 9 1234 5611'],
      instagramHandle: ['Instagram', '@cocinaboldo', '@boldo'],
      facebookUrl: ['Facebook (URL)', 'https://facebook.test/a', 'https://facebook.test/b'],
      googleMapsUrl: ['Google Maps (URL)', 'https://maps.test/a', 'https://maps.test/b'],
      metaTitle: ['Meta título (SEO)', 'Cocina Boldo', 'Boldo en Santiago'],
      metaDescription: ['Meta descripción (SEO)', 'Comida chilena', 'Comida de mercado'],
      customCssSnippet: [null, 'a{}', 'b{}'],
      externalSiteUrl: ['Dirección de tu web', 'https://boldo.cl', 'https://cocinaboldo.cl'],
      onlineOrdersEnabled: ['Pedidos en línea', true, false],
      qrMenuEnabled: ['Menú por QR', true, false],
      showPrices: [null, true, false],
      presetId: [null, 'one', 'one'],
      themeTokens: [null, { radius: 4 }, { radius: 8 }],
      customDomain: [null, 'carta.boldo.cl', 'carta.boldo.cl'],
    },
    // `presetId` and `customDomain` have the same value before and after, which fills them in the
    // record but expects no change of them.
    form: () => <WebsiteConfigPage />,
    parts: ['Redes y contacto', 'Menú público', 'Dirección y SEO', 'Tu propia web'],
  },
  {
    name: 'a payment method',
    record: (state) => state.paymentMethods.get(credit.id),
    path: 'pos-payment-methods',
    fields: {
      name: ['Nombre*', 'Crédito', 'Tarjeta de crédito'],
      type: [null, 'CARD', 'DIGITAL_WALLET'],
      isActive: ['Método activo', true, false],
    },
    // The type has no label: it turns from card to digital wallet outside this sheet, which must
    // not write 'CARD' back along with a new name.
    form: (method: PosPaymentMethod) => <PaymentMethodFormSheet method={method} onClose={ignore} />,
  },
  {
    name: 'the surcharge of a payment method',
    // Both conditions are needed. The branch alone would also match its other payment methods, and
    // the method alone would also match its rows at other branches.
    record: (state) =>
      findIn(
        state.branchPaymentMethods,
        (one) => one.locationId === BRANCHES.center && one.posPaymentMethodId === credit.id,
      ),
    path: `locations/${BRANCHES.center}/payment-methods`,
    fields: {
      isEnabled: [null, true, false],
      surchargeValue: ['Monto', '500.00', '700.00'],
      surchargeApplication: [null, 'POST_TAX', 'PRE_TAX'],
      surchargeIsTaxable: ['El recargo paga IVA', true, false],
      surchargeLabel: ['Etiqueta (opcional)', 'Recargo tarjeta', 'Uso de tarjeta'],
    },
    // Despite its name, `branch` is no branch here but the settings of the payment method at one.
    // The form wants it beside the method itself, hence the row with two halves.
    form: (branch: BranchPaymentMethod) => (
      <SurchargeForm
        branchId={BRANCHES.center}
        row={{ catalog: credit, branch }}
        onClose={ignore}
      />
    ),
    save: ['Guardar recargo'],
  },
  {
    name: 'a tax rate',
    // The name in this lookup only leads to the id. The fields then describe the rate as
    // 'Reducida' with 10 percent, so don't look for 'Exento' among the values. The percentage is a
    // string, also where it has a fraction, as in '12.5'.
    record: (state) => state.taxRates.get(taxRateId(RESTAURANT, 'Exento')),
    path: 'tax-rates',
    fields: {
      name: ['Nombre*', 'Reducida', 'Rebajada'],
      percentage: ['Porcentaje*', '10', '12.5'],
      isActive: ['Tasa activa', true, false],
    },
    form: (rate: TaxRate) => <TaxRateFormSheet rate={rate} onClose={ignore} />,
  },
  {
    name: 'a role',
    record: (state) => state.roles.get(roleId('Garzón')),
    path: 'roles',
    fields: {
      name: ['Nombre*', 'Garzón', 'Garzona'],
      description: ['Descripción', 'Atiende las mesas', 'Atiende la terraza'],
      colorHex: [null, '#F59E0B', '#F59E0C'],
    },
    // The two colors differ in their last digit alone, so just an exact comparison can tell
    // whether the later one survived.
    form: (role: Role) => <RoleFormSheet role={role} onClose={ignore} />,
  },
  {
    name: 'the loyalty program',
    record: programOf,
    fields: {
      name: ['Nombre', 'Puntos Boldo', 'Club Boldo'],
      isActive: ['Programa activo', true, false],
      pointsPerUnitSpent: ['Puntos por unidad', 1, 1.5],
      unitAmount: ['Monto por punto (CLP)', '1000.00', '1500.00'],
      redemptionThreshold: ['Mínimo para canjear (pts)', 100, 200],
      pointValueAmount: ['Valor de 1 punto (CLP)', '10.00', '12.00'],
      pointsExpiryDays: ['Expiración (días)', 300, 365],
      cashbackPercent: [null, '5.00', '6.00'],
      dailyEarnPointCap: ['Tope diario (pts)', 500, 600],
      perOrderEarnPointCap: ['Tope por orden (pts)', 50, 60],
    },
    // Values keep the type that the record has: points and days are numbers, so 1 becomes 1.5,
    // while amounts are strings with two decimals, so '1000.00' becomes '1500.00'.
    form: () => <LoyaltyProgramsPage />,
  },
  {
    name: 'a tier of the loyalty program',
    // Tiers have no table of their own but lie in a list within the program. The result is
    // undefined without a program, and also if its list is empty.
    record: (state) => programOf(state)?.tiers[0],
    path: 'loyalty/programs/current',
    fields: {
      name: ['Nombre', 'Plata', 'Plateado'],
      minPoints: ['Pts mínimos', 500, 600],
      multiplier: ['Multiplicador', '1.50', '1.75'],
    },
    // The `path` above is that of the whole program, because the tier is read as a part of it.
    form: (tier: LoyaltyTier) => <TierForm tier={tier} onClose={ignore} />,
  },
  {
    name: 'a rule of the loyalty program',
    // A program without rules gets one that has just an id, and the fields supply the rest. The
    // push changes the list of the program itself, so the next call finds that rule and adds no
    // second one. Without a program the list is a new array, and the rule in it belongs to no
    // state.
    record(state) {
      const { rules = [] } = programOf(state) ?? {};
      if (rules.length === 0) rules.push({ id: 'rule' } as (typeof rules)[number]);
      return rules[0];
    },
    path: 'loyalty/programs/current',
    fields: {
      ruleType: [null, 'EARN_MULTIPLIER', 'EARN_MULTIPLIER'],
      scope: [null, 'PRODUCT', 'CATEGORY'],
      productId: [null, productId('Barros Luco'), null],
      categoryId: [null, null, categoryId('Postres')],
      multiplier: ['Multiplicador', '2.00', '3.00'],
    },
    // Scope, product and category change together: a rule for the product 'Barros Luco' becomes
    // one for the category 'Postres', with the other id null each time. Changing just one of the
    // three would leave a scope without its id.
    form: (rule: LoyaltyRule) => <RuleForm rule={rule} onClose={ignore} />,
  },
];
