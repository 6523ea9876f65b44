/*
 * Defines extra buildings as a text of game records, which tests hand to Town.Start as its
 * content. Each BuildableProperties record sets costs, size and upgrade, and the Template of the
 * same name builds on an existing one: barn on shed, and yard and plaza on square.
 */
namespace Wrackle.Tests;

/// <summary>Buildings with upgrades and an on/off switch, which the game's own stores and decks don't have.</summary>
static class TestBuildings
{
    /// <summary>
    /// Tests rely on the differences in cost. From shed to barn it is 2 driftwood and 6 planks,
    /// since the rope is already there; from yard to plaza it is 2 planks and 1 rope. Changing a
    /// cost, or the shed's capacity of 8, means changing their stocks and expected numbers too. The
    /// footbridge leads to walkway_8, which is defined elsewhere.
    /// </summary>
    public const string Content = """
        BuildableProperties shed:
          fallbackName: Shed
          category: stores
          width: 2
          depth: 2
          requiredResources: [driftwood 3, rope 1]
          weight: 30
          prefab: shed
          modules: [glass_floats]
          upgrade: barn
          showActivationElement: true
        Template shed:
          base: store
          Buildable: { properties: shed }
          at /Buoyant/Visual: { ModelView: { model: crate_stack } }
          Storage: { capacity: 8 }

        BuildableProperties barn:
          fallbackName: Barn
          category: stores
          width: 2
          depth: 2
          requiredResources: [driftwood 5, rope 1, planks 6]
          weight: 30
          prefab: barn
          modules: [glass_floats]
          showActivationElement: true
        Template barn: { base: shed, Buildable: { properties: barn }, Storage: { capacity: 16 } }

        BuildableProperties yard:
          fallbackName: Yard
          category: decks
          width: 3
          depth: 3
          requiredResources: [planks 2]
          weight: 30
          prefab: yard
          modules: [glass_floats]
          upgrade: plaza
        Template yard: { base: square, Buildable: { properties: yard } }

        BuildableProperties plaza:
          fallbackName: Plaza
          category: decks
          width: 3
          depth: 3
          requiredResources: [planks 4, rope 1]
          weight: 30
          prefab: plaza
          modules: [glass_floats]
        Template plaza: { base: square, Buildable: { properties: plaza } }

        WalkwaySegmentProperties footbridge:
          fallbackName: Footbridge
          category: decks
          requiredResources: [driftwood 1]
          prefab: footbridge
          walkwayPontonProperties: pontoon
          upgrade: walkway_8
        Template footbridge: { base: walkway_4, Buildable: { properties: footbridge } }
        """;
}
