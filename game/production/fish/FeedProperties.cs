namespace WrackleGame;

/// <summary>An item that animals are fed with.</summary>
public sealed class FeedProperties : ItemProperties
{
    [Authored, Limit(1)] int _portions = 1;

    public int Portions => _portions;
}
