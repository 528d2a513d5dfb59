namespace Client;

/// <summary>Marks a panel, so that its window can find it by kind.</summary>
public class UIPanelComponent : Component;
