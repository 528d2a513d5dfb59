namespace Engine; public sealed class Timer;
