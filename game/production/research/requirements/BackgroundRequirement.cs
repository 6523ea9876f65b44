namespace WrackleGame;

/// <summary>A specialist lives in the town.</summary>
public sealed class BackgroundRequirement : TechTreeRequirement
{
    [Authored] DrifterAttributesEffect _background = null!;

    public DrifterAttributesEffect Background => _background;

    protected override bool NeedsStory => true;

    /// <summary>Each of them comes aboard once, and the last has died there.</summary>
    bool IsLost => !IsMet() && Assets.All<AgentProfile>().Where(known => known.PastBackground == _background)
        .All(GameManager.RadioMessagesManager.HasEverJoined);

    public override bool IsMet() => Community.PlayerCommunity?.Agents.Exists(agent =>
        agent.Descriptor.PastBackground == _background || agent.Descriptor.PresentBackground == _background) ?? false;

    public override Sprite? GetIcon() => _background.IconProperties?.Sprite;

    protected override string Describe() => IsLost
        ? Texts.Get("Research_SpecialistLost").Replace("%NAME%", _background.Name.Text, StringComparison.Ordinal)
        : Provider?.Describe(_background.Name.Text) ?? _background.Name.Text;
}
