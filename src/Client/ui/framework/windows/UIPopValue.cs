namespace Client;

/// <summary>Something that is no window but gets the back key before them, such as an alert.</summary>
public abstract class UIPopValue
{
    /// <summary>True if the entry has closed. One that refuses stays on the pop stack and keeps the key from what lies beneath.</summary>
    public abstract bool InvokePopMethod();
}
