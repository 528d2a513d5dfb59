namespace Content;

/// <summary>Draws the icons of items, skills, technologies, statuses and menus.</summary>
internal sealed class IconMaker() : LayeredSpriteMaker("icons");
