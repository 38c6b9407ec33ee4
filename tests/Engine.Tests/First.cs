namespace Engine.Tests; public class First { [Xunit.Fact] public void Adds() => Xunit.Assert.Equal(2, 1 + 1); }
