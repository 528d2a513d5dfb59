namespace Client;

/// <summary>A group of widgets that is tapped as one button. <see cref="WidgetExtensions"/> gives it an only listener.</summary>
public interface IButtonGroup
{
    /// <summary>Adds a listener beside those that are there.</summary>
    void AddClickEvent(Action? call);

    void RemoveAllClickEvent();
}
