/*
 * Where the app begins. The steps fill the slots through which the rest of the app reaches its
 * services; the router loads every layout at once, so they come before it. Keep their order.
 */
import '@expo/metro-runtime';
import 'expo'; // Completes what React Native has of URL and its search parameters.
import './steps/sharedCode';
import './steps/crashReporting';
import '@/core/device/writeBehindStorage';
import './steps/crashContext';
import './steps/notices';
import './steps/permissions';
import './steps/platformCapabilities';
import './steps/qrOrigin';
import './steps/haptics';
import './steps/offlineQueue';
import './steps/unsentSales';
import './steps/cart';
import './steps/kitchenScreens';
import './steps/shortages';
import './steps/printing';
import './steps/printHealth';
import './steps/branchChange';
import './steps/signOut';
import './steps/otherWindows';
import '@/app/_layout';
import '@/app/index';
import '@/app/(app)/index';
import './screens/openRouter';
