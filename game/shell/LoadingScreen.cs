namespace WrackleGame;

public static class LoadingScreen
{
    static readonly PerProcess<bool> Loading = new(() => false);

    /// <summary>Cleared before GameStart is announced.</summary>
    public static bool IsLoading { get => Loading.Value; set => Loading.Value = value; }
}
