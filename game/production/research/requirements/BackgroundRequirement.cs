namespace WrackleGame;

/// <summary>A specialist lives in the town.</summary>
public sealed class BackgroundRequirement : TechTreeRequirement
{
    [Authored] DrifterAttributesEffect _background = null!;

    public DrifterAttributesEffect Background => _background;

    public override bool IsMet() => Community.PlayerCommunity?.Agents.Exists(agent =>
        agent.Descriptor.PastBackground == _background || agent.Descriptor.PresentBackground == _background) ?? false;

    public override Sprite? GetIcon() => _background.IconProperties?.Sprite;

    public override string GetText() =>
        (IsMet() ? null : OnlyInStory) ?? Provider?.Describe(_background.Name.Text) ?? _background.Name.Text;
}
