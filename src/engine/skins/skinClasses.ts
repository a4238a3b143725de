import { Bar } from '../components/Bar.ts';
import { Clip } from '../animation/Clip.ts';
import { Component } from '../components/Component.ts';
import { Container } from '../display/Container.ts';
import { FontLabel } from '../text/FontLabel.ts';
import { Group } from '../components/Group.ts';
import { HSlider } from '../components/HSlider.ts';
import { Label } from '../text/Label.ts';
import { HorizontalLayout, TileLayout, VerticalLayout } from '../layout/layouts.ts';
import { List } from '../components/List.ts';
import { Panel } from '../components/Panel.ts';
import { PushButton } from '../components/PushButton.ts';
import { Rect } from '../components/Rect.ts';
import { ScrollBar } from '../scrolling/ScrollBar.ts';
import { Scroller } from '../scrolling/Scroller.ts';
import { registerSkinClass } from './theme.ts';
import { TextInput } from '../text/TextInput.ts';
import { UiImage } from '../components/UiImage.ts';

// The engine's classes that skins may name. Whoever shows skins loads this; the login screen has none.
const classes = {
  Bar, Clip, Component, Container, FontLabel, Group, HorizontalLayout, HSlider, Label, List, Panel, PushButton, Rect,
  ScrollBar, Scroller, TextInput, TileLayout, UiImage, VerticalLayout,
};

for (const [name, type] of Object.entries(classes)) registerSkinClass(name, type);
