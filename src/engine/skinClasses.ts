import { Clip } from './Clip.ts';
import { Component } from './Component.ts';
import { Container } from './Container.ts';
import { Group } from './Group.ts';
import { Label } from './Label.ts';
import { HorizontalLayout, TileLayout, VerticalLayout } from './layouts.ts';
import { List } from './List.ts';
import { Panel } from './Panel.ts';
import { PushButton } from './PushButton.ts';
import { Rect } from './Rect.ts';
import { registerSkinClass } from './theme.ts';
import { UiImage } from './UiImage.ts';

// The engine's classes that skins may name. Whoever starts the engine loads this.
const classes = { Clip, Component, Container, Group, HorizontalLayout, Label, List, Panel, PushButton, Rect, TileLayout, UiImage, VerticalLayout };

for (const [name, type] of Object.entries(classes)) registerSkinClass(name, type);
