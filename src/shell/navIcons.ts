/*
 * Maps the icon keys used by the navigation data to Lucide components. The header's actions and
 * the sidebar's rows look up the key they carry, as in `NAV_ICONS[item.icon]`, and pass on or
 * render the result without a check, so a gap in the table would surface as a failed render. The
 * record type guards against that: a key of `NavIconKey` without an entry, or an entry without a
 * key, does not compile. A new icon therefore takes three steps: the key in `navIconKeys`, an
 * import here and an entry in the table.
 */
import Activity from 'lucide-react-native/icons/activity';
import ArrowLeftRight from 'lucide-react-native/icons/arrow-left-right';
import Banknote from 'lucide-react-native/icons/banknote';
import BookOpen from 'lucide-react-native/icons/book-open';
import Boxes from 'lucide-react-native/icons/boxes';
import BuildingComplex from 'lucide-react-native/icons/building-complex';
import Calendar from 'lucide-react-native/icons/calendar';
import CalendarCheck from 'lucide-react-native/icons/calendar-check';
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import ChartColumn from 'lucide-react-native/icons/chart-column';
import ChartLine from 'lucide-react-native/icons/chart-line';
import ChefHat from 'lucide-react-native/icons/chef-hat';
import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import Clock from 'lucide-react-native/icons/clock';
import CreditCard from 'lucide-react-native/icons/credit-card';
import Download from 'lucide-react-native/icons/download';
import Eraser from 'lucide-react-native/icons/eraser';
import Factory from 'lucide-react-native/icons/factory';
import FileText from 'lucide-react-native/icons/file-text';
import Flame from 'lucide-react-native/icons/flame';
import FlaskConical from 'lucide-react-native/icons/flask-conical';
import Gift from 'lucide-react-native/icons/gift';
import Globe from 'lucide-react-native/icons/globe';
import Hash from 'lucide-react-native/icons/hash';
import Heart from 'lucide-react-native/icons/heart';
import House from 'lucide-react-native/icons/house';
import KeyRound from 'lucide-react-native/icons/key-round';
import LayoutGrid from 'lucide-react-native/icons/layout-grid';
import LayoutTemplate from 'lucide-react-native/icons/layout-template';
import List from 'lucide-react-native/icons/list';
import ListOrdered from 'lucide-react-native/icons/list-ordered';
import Mail from 'lucide-react-native/icons/mail';
import MapPin from 'lucide-react-native/icons/map-pin';
import Monitor from 'lucide-react-native/icons/monitor';
import Package from 'lucide-react-native/icons/package';
import PackageCheck from 'lucide-react-native/icons/package-check';
import PackagePlus from 'lucide-react-native/icons/package-plus';
import Percent from 'lucide-react-native/icons/percent';
import Plus from 'lucide-react-native/icons/plus';
import Printer from 'lucide-react-native/icons/printer';
import QrCode from 'lucide-react-native/icons/qr-code';
import Receipt from 'lucide-react-native/icons/receipt';
import ReceiptText from 'lucide-react-native/icons/receipt-text';
import RotateCcwClock from 'lucide-react-native/icons/rotate-ccw-clock';
import Scale from 'lucide-react-native/icons/scale';
import ScrollText from 'lucide-react-native/icons/scroll-text';
import Search from 'lucide-react-native/icons/search';
import Settings2 from 'lucide-react-native/icons/settings-2';
import Shield from 'lucide-react-native/icons/shield';
import ShoppingBag from 'lucide-react-native/icons/shopping-bag';
import SlidersHorizontal from 'lucide-react-native/icons/sliders-horizontal';
import SquareCheckBig from 'lucide-react-native/icons/square-check-big';
import Star from 'lucide-react-native/icons/star';
import Store from 'lucide-react-native/icons/store';
import Tag from 'lucide-react-native/icons/tag';
import TrendingUp from 'lucide-react-native/icons/trending-up';
import Trophy from 'lucide-react-native/icons/trophy';
import Truck from 'lucide-react-native/icons/truck';
import Undo2 from 'lucide-react-native/icons/undo-2';
import UserCheck from 'lucide-react-native/icons/user-check';
import Users from 'lucide-react-native/icons/users';
import UtensilsCrossed from 'lucide-react-native/icons/utensils-crossed';
import Wallet from 'lucide-react-native/icons/wallet';
import Zap from 'lucide-react-native/icons/zap';
import type { NavIconKey } from '@/core/navigation/navIconKeys';

/**
 * The type is borrowed from one icon, and the others have to fit it, so a caller can give
 * whichever it gets the same `size` and `color`. Keys in the table belong to the navigation data
 * and need not match the component: `Home` gives `House`, `BarChart3` gives `ChartColumn`,
 * `Building2` gives `BuildingComplex`, `History` gives `RotateCcwClock` and `CheckSquare` gives
 * `SquareCheckBig`. When a library icon is renamed, change the import and the right-hand side and
 * leave the key alone. `Readonly` holds at compile time; nothing freezes the object at run time.
 */
export type NavIcon = typeof House;

/** Each icon is imported by itself: the set as a whole would weigh more than the app. */
export const NAV_ICONS: Readonly<Record<NavIconKey, NavIcon>> = {
  Home: House,
  Zap,
  BookOpen,
  Flame,
  TrendingUp,
  Boxes,
  CalendarCheck,
  Globe,
  Heart,
  Users,
  SlidersHorizontal,
  Monitor,
  LayoutGrid,
  QrCode,
  Wallet,
  Receipt,
  ArrowLeftRight,
  Tag,
  ListOrdered,
  UtensilsCrossed,
  FlaskConical,
  Percent,
  CalendarDays,
  ChefHat,
  CreditCard,
  BarChart3: ChartColumn,
  Activity,
  Building2: BuildingComplex,
  Banknote,
  UserCheck,
  History: RotateCcwClock,
  ReceiptText,
  Eraser,
  Download,
  Package,
  ClipboardList,
  PackageCheck,
  PackagePlus,
  Truck,
  ShoppingBag,
  Factory,
  Calendar,
  List,
  CheckSquare: SquareCheckBig,
  Store,
  LayoutTemplate,
  Star,
  Gift,
  Shield,
  Mail,
  Clock,
  Settings2,
  MapPin,
  FileText,
  Hash,
  ScrollText,
  KeyRound,
  Printer,
  Search,
  Plus,
  ChartLine,
  Trophy,
  Scale,
  Undo2,
};
