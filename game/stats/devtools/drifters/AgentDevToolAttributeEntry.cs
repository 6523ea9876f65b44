/*
 * Shows an agent's points in one attribute and writes a typed whole number back to that agent.
 */
namespace WrackleGame;

/// <summary>A drifter's own points in one attribute, without those of his background.</summary>
public sealed class AgentDevToolAttributeEntry : Component
{
    [Authored] Label _label = null!;
    [Authored] InputField _inputField = null!;

    Agent? _agent;
    DrifterAttributes.AttributeType _type;

    /// <summary>
    /// Subscribed here and not in Initialize, so a row used again for another agent has one
    /// handler.
    /// </summary>
    protected override void OnCreated() => _inputField.EditEnded.Add(OnEndEdit);

    public void Initialize(Agent agent, DrifterAttributes.AttributeType type)
    {
        (_agent, _type, SceneObject.Name) = (agent, type, $"{type}");
        _label.Term = agent.Attributes.ReturnAttributeName(type);
        _inputField.ShowNumber(agent.Attributes.ReturnAttributeExpertise(type));
    }

    void OnEndEdit(string text)
    {
        // Text that can't be read as a whole number leaves the points unchanged.
        if (_agent.Exists() && TypedNumbers.TryRead(text, out int points)) _agent.Attributes.SetExpertise(_type, points);
    }
}
