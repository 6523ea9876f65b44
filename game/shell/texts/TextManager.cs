namespace WrackleGame;

/// <summary>Fills in what texts say about the running game, as in "Day {CURRENTDAY}".</summary>
public sealed class TextManager : Component, ITextParameters
{
    protected override void OnCreated() => Texts.AddProvider(this);

    protected override void OnDestroyed() => Texts.RemoveProvider(this);

    public string? GetParameterValue(string name) => name switch
    {
        "COMMUNITYNAME" => Community.PlayerCommunity?.Name,
        "CURRENTDAY" => GameManager.TimeManager?.Days.Count.ToString(),
        _ => null,
    };
}
