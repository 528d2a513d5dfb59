using Engine.UI;

namespace Client;

/// <summary>What the reward helpers ask of the main interface's effects.</summary>
public interface IRewardFlights
{
    static IRewardFlights? Current => AppFacade.GetInstance().RetrieveMediator("GlobalEffectMediator") as IRewardFlights;

    void FlyUICurrency(int currencyId, int amount, Vector3 start);

    void FlyItemEffect(int itemId, int count, RectTransform start);

    void FlyPowerUpEffect(SceneObject go, RectTransform start, Vector3 scale);
}

/// <summary>A group that shows one reward.</summary>
public interface IRewardCell
{
    void RefreshByGroup(RewardGroupData reward, int sourceType);
}
