import './bag.ts';
