namespace Client;

/// <summary>A builder that shows nothing. Messages are <see cref="Tip"/>s.</summary>
public sealed class Toast
{
    public static Toast makeText(string name, Toast_Type type, float showTime = 1) => new();

    public Toast Show() => this;

    public Toast SetGravity() => this;
}

public enum Toast_Type
{
    TEXT,
    COLOR_TEXT_IMAGE,
}
