namespace Client;

/// <summary>One of the command buttons under a selected march.</summary>
public sealed class CMDBtnsParam
{
    public TroopHudIconType IconType { get; set; }

    /// <summary>What the listener is handed.</summary>
    public object? ClickParam { get; set; }

    public Action<object?>? OnBtnClickListener { get; set; }
}
