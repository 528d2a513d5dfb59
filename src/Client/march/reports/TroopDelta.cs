using Protomsg;

namespace Client;

/// <summary>Soldiers who came or went during a battle.</summary>
public sealed class TroopDelta(BRTroopDelta delta)
{
    public long Time = delta.Time;
    public int TroopNumDelta = delta.TroopNumDelta;
    public BRTroopDeltaType TroopDeltaType = delta.Type;
    public string PlayerName = delta.PlayerName;
    public string Head = delta.Head;
}
