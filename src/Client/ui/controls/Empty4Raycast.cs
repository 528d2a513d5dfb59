using Engine.UI;

namespace Client;

/// <summary>A graphic that draws nothing and only receives touches.</summary>
public class Empty4Raycast : TouchArea;
