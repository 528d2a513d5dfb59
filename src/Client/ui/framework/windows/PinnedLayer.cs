using Engine.UI;

namespace Client;

/// <summary>The layer of signs, labels and menus that stand over the ground.</summary>
public sealed class PinnedLayer : Component, IPinnedToWorld;
