namespace WrackleGame;

/// <summary>A node's cost in research points. Always met, since the points are spent one by one as they come.</summary>
public sealed class KnowledgeRequirement : TechTreeRequirement
{
    [Authored, Limit(1)] int _amount = 1;

    public int Amount => _amount;

    public override bool IsMet() => true;

    public override bool TryGetAmount(out int amount)
    {
        amount = _amount;
        return true;
    }

    protected override string Describe() => Provider?.Describe(amount: _amount) ?? $"{_amount}";
}
