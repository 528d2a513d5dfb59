using SprotoType;

namespace Client.Tests;

public sealed class DataProxyTests : ClientTest
{
    private readonly DataProxy _proxy = new(DataProxy.ProxyNAME);

    public DataProxyTests() => Boot();

    [Fact]
    public void RegisteringFillsTheWordFilter()
    {
        Facade.RegisterProxy(_proxy);
        StepUntil(BannedWord.HasInited);

        Assert.True(BannedWord.ChackHasBannedWord("Lord bastard"));
        Assert.False(BannedWord.ChackHasBannedWord("Lord Edric"));
    }

    [Fact]
    public void TablesAreWarmedUpOneAFrameEvenAfterRemoval()
    {
        var data = new CountingService();
        CoreUtils.dataService = data;
        Facade.RegisterProxy(_proxy);
        data.Loaded.Clear();

        Step(3);
        Assert.Equal([typeof(RewardGroupDefine), typeof(RewardDropDefine), typeof(HeroDefine)], data.Loaded);
        Facade.RemoveProxy(DataProxy.ProxyNAME);
        Step(30);
        Assert.Equal(21, data.Loaded.Count);
    }

    [Fact]
    public void ASquareAtTheEdgeOfTheMapIsMovedInside()
    {
        var fog = new Fog();
        Facade.RegisterMediator(fog);

        _proxy.OpenFogFromContent(new PosInfo { x = 5, y = 180 }, 2);

        Assert.Equal([(0, 9), (0, 10), (1, 9), (1, 10)], fog.Opened);
        Assert.Equal(fog.Opened, fog.Drawn);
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

    private sealed class Fog() : GameMediator(IFogCanvas.MediatorName), IFogCanvas
    {
        private readonly List<(int, int)> _marked = [];

        public List<(int, int)> Opened { get; } = [];

        public List<(int, int)> Drawn { get; } = [];

        public void DelayChangePixels(int column, int row) => _marked.Add((column, row));

        public void OpenFog(int column, int row) => Opened.Add((column, row));

        public void ApplyChangePixels() => Drawn.AddRange(_marked);

        protected override void InitData()
        {
        }

        protected override void BindUIData()
        {
        }

        protected override void BindUIEvent()
        {
        }
    }
}
