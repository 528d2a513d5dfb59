namespace Client;

/// <summary>Marks the empty view of a window that is listed in assets/ui/planned.txt and has no template yet.</summary>
public interface IPlannedView;
