namespace WrackleGame;

/// <summary>A drifter did a piece of work, which trains one of its attributes.</summary>
public class AgentActionEvent(GameEventType gameEventType, Agent agent, DrifterAttributes.AttributeType attributeType)
    : GameEvent(gameEventType)
{
    public Agent Agent => agent;
    public DrifterAttributes.AttributeType AttributeType => attributeType;

    public static void Dispatch(GameEventType gameEventType, Agent agent, DrifterAttributes.AttributeType attributeType) =>
        new AgentActionEvent(gameEventType, agent, attributeType).Dispatch();
}

public sealed class AgentActionItemPropertiesEvent(
    GameEventType gameEventType, Agent agent, ItemProperties itemProperties, DrifterAttributes.AttributeType attributeType)
    : AgentActionEvent(gameEventType, agent, attributeType)
{
    public ItemProperties ItemProperties => itemProperties;
}

public sealed class AgentActionRecipeEvent(GameEventType gameEventType, Agent agent, Producer.Recipe recipe)
    : AgentActionEvent(gameEventType, agent, recipe.Attribute)
{
    public Producer.Recipe Recipe => recipe;

    public static void DispatchProduced(Agent agent, Producer.Recipe recipe) =>
        new AgentActionRecipeEvent(GameEventType.AgentActionRecipeProduced, agent, recipe).Dispatch();
}
