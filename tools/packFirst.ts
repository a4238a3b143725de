export { packWhatIsNewer as default } from './pack/build.ts';
