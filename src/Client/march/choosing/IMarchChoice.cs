namespace Client;

/// <summary>What the pop-up that chooses marches does in one mode of the game.</summary>
public interface IMarchChoice
{
    void Open();

    /// <summary>The player's marches have changed.</summary>
    void OnRefreshView();

    void OnSelectAll(bool isOn);

    void UpdateTimer();

    /// <summary>Sends those that are chosen and closes the pop-up, or says why not.</summary>
    void Go();

    /// <summary>Takes from the map what the choice has drawn there.</summary>
    void Leave();
}
