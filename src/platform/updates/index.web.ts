export { absentService as updateService } from './absentService';
