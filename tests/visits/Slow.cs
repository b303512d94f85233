// Whole evenings take real time.
[assembly: Trait("Speed", "Slow")]
