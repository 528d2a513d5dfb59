namespace Engine.UI;

/// <summary>Keeps at most one of its toggles on. The old one reports "off" before the new one reports "on".</summary>
public class ToggleGroup : UIComponent
{
    private readonly List<Toggle> _members = [];

    /// <summary>Whether a click may switch off the toggle that is on. Code always may.</summary>
    public bool AllowSwitchOff { get; set; }

    public Toggle? ActiveToggle => _members.Find(member => member.IsOn && !member.IsMissing());

    internal void Join(Toggle toggle)
    {
        if (!_members.Contains(toggle))
            _members.Add(toggle);
    }

    internal void Leave(Toggle toggle) => _members.Remove(toggle);

    internal void SwitchOff(Toggle? except, bool notify)
    {
        using var lease = PooledList.Rent(out List<Toggle> others);
        foreach (var member in _members)
        {
            if (member != except && member.IsOn)
                others.Add(member);
        }
        foreach (var other in others)
        {
            // One that rests in a pool goes off silently, or it would displace the choice when it comes back.
            if (!other.IsDestroyed)
                other.Set(false, notify && other.Exists());
        }
    }
}
