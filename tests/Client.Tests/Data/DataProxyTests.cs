/*
 * Checks what DataProxy does on registration, namely filling the word filter and loading tables
 * ahead of use, and how it opens fog squares.
 */
using SprotoType;

namespace Client.Tests;

public sealed class DataProxyTests : ClientTest
{
    private readonly DataProxy _proxy = new();

    public DataProxyTests() => Boot();

    [Fact]
    public void RegisteringFillsTheWordFilter()
    {
        Facade.RegisterProxy(_proxy);
        StepUntil(BannedWord.HasInited);

        Assert.True(BannedWord.ChackHasBannedWord("Lord wanker"));
        // Banned letters inside a longer name must not count; only the separate word above does.
        Assert.All(["Lord Edric", "Harshit", "Yamashita", "Slutskaya", "Königslutter", "Scunthorpe", "Bastardschwert"],
            word => Assert.False(BannedWord.ChackHasBannedWord(word)));
    }

    [Fact]
    public void TablesAreWarmedUpOneAFrameEvenAfterRemoval()
    {
        var data = new CountingService();
        CoreUtils.dataService = data;
        Facade.RegisterProxy(_proxy);
        // Forgets the tables loaded by the registration itself, so that the list holds only those
        // loaded frame by frame.
        data.Loaded.Clear();

        Step(3);
        Assert.Equal([typeof(RewardGroupDefine), typeof(RewardDropDefine), typeof(HeroDefine)], data.Loaded);
        Facade.RemoveProxy(DataProxy.ProxyNAME);
        Step(30);
        // The remaining 18 tables still load after the proxy is gone.
        Assert.Equal(21, data.Loaded.Count);
    }

    [Fact]
    public void ASquareAtTheEdgeOfTheMapIsMovedInside()
    {
        var fog = new FogSystemMediator();
        Facade.RegisterMediator(fog);
        StepUntil(() => fog.FogSystem != null);

        _proxy.OpenFogFromContent(new PosInfo { x = 5, y = 180 }, 2);

        Assert.True(FogOfWar.IsAllOpenedArround(1, 10, 2));
        // Exactly four cells are open, a full 2 by 2 square, so none of it was cut off at the
        // edge.
        Assert.Equal((400 * 400) - 4, FogOfWar.FogNumber);
    }

    private sealed class CountingService : DataServiceBinary
    {
        public List<Type> Loaded { get; } = [];

        protected override ITable<T>? CreateTable<T>() where T : class
        {
            Loaded.Add(typeof(T));
            return base.CreateTable<T>();
        }
    }
}
