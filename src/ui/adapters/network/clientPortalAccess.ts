export { clientPortal as default } from '../../network/clientPortal';
