namespace WrackleGame;

/// <summary>A specialist lives in the town.</summary>
public sealed class BackgroundRequirement : TechTreeRequirement
{
    [Authored] DrifterAttributesEffect _background = null!;

    public DrifterAttributesEffect Background => _background;

    protected override bool NeedsStory => true;

    public override bool IsMet() => Community.PlayerCommunity?.Agents.Exists(agent =>
        agent.Descriptor.PastBackground == _background || agent.Descriptor.PresentBackground == _background) ?? false;

    public override Sprite? GetIcon() => _background.IconProperties?.Sprite;

    protected override string Describe() => Provider?.Describe(_background.Name.Text) ?? _background.Name.Text;
}
