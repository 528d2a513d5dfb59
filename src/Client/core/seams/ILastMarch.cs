using Protomsg;

namespace Client;

/// <summary>What the error tips need to know of the latest march order. The proxy named "TroopProxy" implements it.</summary>
public interface ILastMarch
{
    /// <summary>The entity at which the order aimed, or 0.</summary>
    long LastMarchTargetId { get; }

    /// <summary>The target of the latest command to a march that is under way.</summary>
    MarchCommandTarget LastMarchTargetType { get; }

    /// <summary>The target of the latest request for a new march.</summary>
    MarchCommandTarget LastMarchrequestType { get; set; }

    /// <summary>Checks the troops of the latest request again, and tells the player which are missing.</summary>
    void CheckLastSoldiersEnough();
}
