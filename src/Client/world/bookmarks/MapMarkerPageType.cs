namespace Client;

/// <summary>The two pages of the window that adds or edits a bookmark.</summary>
public enum MapMarkerPageType
{
    Guild,
    Person,
}
