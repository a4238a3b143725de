import { Clip, ClipFactory } from '../src/engine/animation/Clip.ts';
import { Bitmap } from '../src/engine/display/Bitmap.ts';
import { Container } from '../src/engine/display/Container.ts';
import { own } from '../src/engine/display/own.ts';
import { photograph } from '../src/engine/display/photograph.ts';
import { stage } from '../src/engine/display/Stage.ts';
import { Texture } from '../src/engine/display/Texture.ts';

// Tests of the gallery put things on its stage by this: the build names modules and what they export anew.
Object.assign(globalThis, { engine: { Bitmap, Clip, ClipFactory, Container, Texture, own, photograph, stage } });
