import { Bar } from './Bar.ts';
import { Clip } from './Clip.ts';
import { Component } from './Component.ts';
import { Container } from './Container.ts';
import { FontLabel } from './FontLabel.ts';
import { Group } from './Group.ts';
import { HSlider } from './HSlider.ts';
import { Label } from './Label.ts';
import { HorizontalLayout, TileLayout, VerticalLayout } from './layouts.ts';
import { List } from './List.ts';
import { Panel } from './Panel.ts';
import { PushButton } from './PushButton.ts';
import { Rect } from './Rect.ts';
import { ScrollBar } from './ScrollBar.ts';
import { Scroller } from './Scroller.ts';
import { registerSkinClass } from './theme.ts';
import { TextInput } from './TextInput.ts';
import { UiImage } from './UiImage.ts';

// The engine's classes that skins may name. Whoever starts the engine loads this.
const classes = {
  Bar, Clip, Component, Container, FontLabel, Group, HorizontalLayout, HSlider, Label, List, Panel, PushButton, Rect,
  ScrollBar, Scroller, TextInput, TileLayout, UiImage, VerticalLayout,
};

for (const [name, type] of Object.entries(classes)) registerSkinClass(name, type);
